#pragma once

#include <string>

namespace Orvanta {

// Returns the names of the buttons on the screen that are hard to hit with a finger, because others are too
// close.
std::string FindTooCrowded();

}  // namespace Orvanta
