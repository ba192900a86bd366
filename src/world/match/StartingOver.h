#pragma once

#include <functional>

namespace Orvanta {

// Lets who runs alone begin the map anew: at once, or after a question where it costs a life. False if none is left.
bool StartOver(std::function<void()> begin);

}  // namespace Orvanta
