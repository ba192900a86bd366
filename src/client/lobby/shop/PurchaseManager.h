#pragma once

#include <functional>
#include <string>

#include "data/shop/ProductData.h"
#include "tasks/Task.h"

namespace Orvanta::PurchaseManager {

// Buys what the shop has with what the account has, and shows what came. Who can't have it reads why. Either way, the catalogue
// is anew when `afterPurchase` runs.
void PurchaseProduct(const std::string& productId, std::function<void()> afterPurchase = {});

// The same for who waits for its end. A failure has been shown by then, and is passed on.
Task<> SyncPurchase(ProductData product);

double Lacking(const ProductData& product);  // how much of its price the account hasn't
inline bool IsPurchaseAvailable(const ProductData& product) {
    return Lacking(product) == 0;
}

}  // namespace Orvanta::PurchaseManager
