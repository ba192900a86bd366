#pragma once

#include "data/shop/ProductData.h"
#include "definition/common.pb.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// What the shop sells, with how much of it the account can still have and when there will be more.
Commons::Product OfferOf(const Account& account, const ProductData& row);

// Refuses what isn't on sale, or not for this account, and counts what is limited.
void TakeFromStock(Account& account, const Commons::Product& offer);

}  // namespace Orvanta::Backend
