#pragma once

#include <functional>
#include <string>

namespace Orvanta {

// Moves the focus over the current screen with the keys of a gamepad, and returns the names of the items that
// can't be reached. Empty if there are none.
std::string FindOutOfReach(const std::function<void(int frames)>& run);

}  // namespace Orvanta
