#pragma once

#include "data/rewards/ContentDetailData.h"
#include "data/shop/ProductData.h"
#include "lobby/shop/ShopTabType.h"
#include "tasks/Routine.h"

// What the shop currently offers to this player.

namespace Orvanta::ShopOffers {

// Returns the sections of the shop, in the order of the backend's layout.
std::vector<ShopTabType> Tabs();
// Returns the products of a section, in the order of the backend's layout. Among the currencies, gems come
// first.
std::vector<ProductData> Of(ShopTabType tab);

bool IsValidProductTime(const ProductData& product);  // the product is on sale now
inline bool IsSoldOut(const ProductData& product) {   // the player can't buy the product again for now
    return product.BuyLimitCount == 0;
}
bool IsFree(const ProductData& product);  // the player can get the product for free now
bool HasFree();
// Returns whether the product is free, but only for players with a paid pass, and this player has none.
bool NeedsPaidPass(const ProductData& product);
// Returns whether the player gets the product for free after an advertisement.
inline bool IsFreeForAd(const ProductData& product) {
    return product.DisplayType == ProductDisplayType::TodayOfferAdFree;
}
bool HasPaidPass();

// Returns the first content that the product brings. Null if the tables don't have it.
const ContentDetailData* ContentOf(const ProductData& product);
// Returns the amount of the product's first content, such as "×3". Empty for an amount of 1 and for runners.
std::string AmountOf(const ProductData& product);

// Returns when the offer ends, or when a sold-out product can be bought again, whichever comes first. `Never`
// if neither will happen.
DateTime EndOf(const ProductData& product);

// Requests the catalogue whenever an offer in it has begun or ended, or a product has been restocked. Runs
// until the routine is stopped.
Routine RefreshCatalogueOnChange();

}  // namespace Orvanta::ShopOffers
