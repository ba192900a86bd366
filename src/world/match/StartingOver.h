#pragma once

#include <functional>

namespace Orvanta {

// Restarts the map of a solo run by calling `restart`. If that costs a life, the player is asked first.
// Returns false if no life is left, or if the daily puzzle has expired.
bool RequestRestart(std::function<void()> restart);

}  // namespace Orvanta
