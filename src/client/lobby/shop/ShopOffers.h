#pragma once

#include "data/rewards/ContentDetailData.h"
#include "data/shop/ProductData.h"
#include "lobby/shop/ShopTabType.h"
#include "tasks/Routine.h"

// What the shop has for this player at this moment.

namespace Orvanta::ShopOffers {

// In the layout's order.
std::vector<ShopTabType> Tabs();
std::vector<ProductData> Of(ShopTabType tab);

bool IsValidProductTime(const ProductData& product);  // whether it is on sale now
bool IsFree(const ProductData& product);              // and can still be had today
bool HasFree();
bool NeedsPass(const ProductData& product);  // that the player doesn't have
bool HasPaidPass();

// What a product is: the first thing that it brings. None if the tables don't know it.
const ContentDetailData* ContentOf(const ProductData& product);
std::string AmountOf(const ProductData& product);  // of that; nothing for one

// When it is gone, or comes back if all of it has been bought. `Never` if there is nothing to wait for.
DateTime EndOf(const ProductData& product);

// Asks for the catalogue each time when something in it has begun or run out, for as long as somebody looks at it.
Routine KeepFresh();

}  // namespace Orvanta::ShopOffers
