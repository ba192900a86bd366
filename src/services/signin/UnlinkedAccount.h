#pragma once

#include <string>

#include "tasks/Task.h"

namespace Orvanta {

// Returns the player's name in the device account for the current backend if that account has progress worth
// keeping, and otherwise an empty text. Doesn't change who is signed in.
Task<std::string> UnlinkedAccount();

}  // namespace Orvanta
