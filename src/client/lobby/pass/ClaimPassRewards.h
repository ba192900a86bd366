#pragma once

#include "lobby/rewards/ClaimRewardRequest.h"
#include "screens/Widget.h"

namespace Orvanta {

// Shows what these tasks of the pass have brought. What can be counted flies from there to its counter.
void ClaimPassRewards(std::vector<ClaimRewardContainer> tasks, Widget from);

}  // namespace Orvanta
