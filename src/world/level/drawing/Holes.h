#pragma once

#include <string>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// Returns a warning for each hole in the lowest row of a drawing that has no death block in it. A runner who
// falls through dies only after a while, out of sight.
std::vector<std::string> WarningsAboutHoles(const Drawing& drawing);

}  // namespace Orvanta
