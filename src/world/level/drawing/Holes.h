#pragma once

#include <string>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// Warnings of a drawing through whose bottom somebody could fall, see nothing for a while, and then die.
std::vector<std::string> FindHoles(const Drawing& drawing);

}  // namespace Orvanta
