#pragma once

#include <functional>
#include <string>

#include "data/shop/ProductData.h"
#include "tasks/Task.h"

namespace Orvanta::PurchaseManager {

// Buys a product and shows what the player gets. If the purchase fails, a popup says so. In both cases, the
// catalogue is requested again, and then `afterPurchase` is called.
void PurchaseProduct(const std::string& productId, std::function<void()> afterPurchase = {});

// Buys a product like PurchaseProduct, but can be awaited. If the purchase fails, shows a popup and throws.
Task<> SyncPurchase(ProductData product);

double MissingAmount(const ProductData& product);  // returns how much the player lacks of the price
inline bool IsPurchaseAvailable(const ProductData& product) {
    return MissingAmount(product) == 0;
}

}  // namespace Orvanta::PurchaseManager
