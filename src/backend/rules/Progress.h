#pragma once

#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Updates the levels from the account's experience. Lets the player claim the rewards of everything achieved
// so far, unless they have been claimed already.
void UnlockRewards(commons::UserState& state);

}  // namespace Orvanta::Backend
