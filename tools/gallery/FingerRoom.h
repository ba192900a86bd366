#pragma once

#include <string>

namespace Orvanta {

// Names what can be pressed now but is hard to hit with a finger, since others are too close.
std::string FindTooCrowded();

}  // namespace Orvanta
