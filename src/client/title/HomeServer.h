#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// Returns whether the player trusts the home server. Asks the player the first time, and again whenever the
// server's certificate has changed. Always returns true if the game uses no home server.
Task<bool> ConfirmHomeServer();

}  // namespace Orvanta
