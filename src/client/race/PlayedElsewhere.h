#pragma once

#include "account/UserData.h"

namespace Orvanta {

// Returns whether the account has changed because of matches on another device. The player has already seen
// the rewards of these matches there.
bool WasPlayedElsewhere(const UserDataSyncEvent& account);

}  // namespace Orvanta
