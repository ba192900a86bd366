#pragma once

#include "data/shop/ProductData.h"
#include "tasks/Task.h"

// The shop's free offers of the day. The id of an offer's product is also the id of its task in the backend.

namespace Orvanta::TodayOffers {

// Gives the player the free offer, after an advertisement if the offer requires one. Products that aren't
// offers of the day are sold as usual.
void ClaimOrBuy(const ProductData& product);

// Claims the rewards for advertisements that the player has watched earlier, if the game was closed before it
// claimed them.
Task<> ClaimMissedRewards();

}  // namespace Orvanta::TodayOffers
