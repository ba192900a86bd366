#pragma once

#include <string>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// Returns a warning for each place where runners can fall through the lowest row of a drawing, because it has
// neither ground nor a death block there. These runners would die only after a while, out of sight.
std::vector<std::string> WarningsAboutHoles(const Drawing& drawing);

}  // namespace Orvanta
