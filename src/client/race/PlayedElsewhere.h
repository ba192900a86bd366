#pragma once

#include "account/UserData.h"

namespace Orvanta {

// Whether the account has changed by matches on another machine, where the player has seen already what they have brought.
bool WasPlayedElsewhere(const UserDataSyncEvent& account);

}  // namespace Orvanta
