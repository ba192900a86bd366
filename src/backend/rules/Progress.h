#pragma once

#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Updates the levels from the account's experience. Makes the rewards of everything that the player has
// achieved claimable, unless they have been claimed already.
void UnlockRewards(commons::UserState& state);

}  // namespace Orvanta::Backend
