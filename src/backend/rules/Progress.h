#pragma once

#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Sets the levels that the account's experience is worth, and makes the rewards of all that has been reached
// claimable, unless they have been claimed.
void UnlockRewards(commons::UserState& state);

}  // namespace Orvanta::Backend
