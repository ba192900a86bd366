#pragma once

#include <string>

#include "tasks/Task.h"

namespace Orvanta {

// Returns the nickname of the device account at the current backend if only this device can open the account,
// and if it has progress worth keeping. Otherwise, returns an empty text. Doesn't change which player is
// signed in.
Task<std::string> FindNicknameOfUnlinkedAccount();

}  // namespace Orvanta
