#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// Returns whether the player trusts the home server that the game's options name. Asks the player the first
// time, and whenever the server presents another certificate. Always returns true if there is no home server.
Task<bool> ConfirmHomeServer();

}  // namespace Orvanta
