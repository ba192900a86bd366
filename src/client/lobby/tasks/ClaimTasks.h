#pragma once

#include "lobby/rewards/ClaimRewardRequest.h"
#include "screens/Widget.h"

namespace Orvanta {

// Claims the rewards of these tasks and shows them. Currencies fly from `button` to their counters. If the
// call fails, a popup says so, and the account is loaded again. Returns whether the call succeeded.
Task<bool> ClaimTasks(std::vector<ClaimRewardContainer> tasks, Widget button);

}  // namespace Orvanta
