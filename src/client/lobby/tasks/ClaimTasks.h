#pragma once

#include "lobby/rewards/ClaimRewardRequest.h"
#include "screens/Widget.h"

namespace Orvanta {

// What a button does that claims: shows what these tasks bring, and lets it fly from the button to its counters. Whoever gets
// nothing reads so, and sees the account as the backend has it. Whether there was no error.
Task<bool> ClaimTasks(std::vector<ClaimRewardContainer> tasks, Widget button);

}  // namespace Orvanta
