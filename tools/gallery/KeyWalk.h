#pragma once

#include <functional>
#include <string>

namespace Orvanta {

// Goes everywhere on the screen that is shown, by the keys of a gamepad, and says what they don't lead to. Empty is good.
std::string FindOutOfReach(const std::function<void(int frames)>& run);

}  // namespace Orvanta
