#pragma once

#include "data/shop/ProductData.h"
#include "tasks/Task.h"

// What the shop gives away each day. The backend's task for an offer has its product's id.

namespace Orvanta::TodayOffers {

void OnClickSlot(const ProductData& product);

// What somebody has earned by watching an advertisement, and was gone before getting it.
Task<> ClaimMissedRewards();

}  // namespace Orvanta::TodayOffers
