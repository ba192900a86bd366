#pragma once

#include "data/shop/ProductData.h"
#include "definition/common.pb.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// Returns the product as the shop offers it to the account, with the number that the player can still buy and
// the time of the next restock.
Commons::Product OfferOf(const Account& account, const ProductData& row);

// Throws a Refusal if the account can't buy the product now, for example because it isn't on sale.
void RequireAvailable(const Account& account, const Commons::Product& offer);
// Counts the purchase towards the limit of the product. Does nothing if players can buy any number of it.
void RecordPurchase(const Account& account, const Commons::Product& offer);

}  // namespace Orvanta::Backend
