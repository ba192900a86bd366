#pragma once

#include <string>

#include "tasks/Task.h"

namespace Orvanta {

// Returns the nickname in the device account for the current backend. Returns an empty text if there is no
// device account, if an external account can open it too, or if it has no progress worth keeping. Doesn't
// change which player is signed in.
Task<std::string> FindNicknameOfUnlinkedAccount();

}  // namespace Orvanta
