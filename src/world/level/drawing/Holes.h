#pragma once

#include <string>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// Warnings of a drawing through whose bottom somebody could fall: he would fall for as long as the race lasts.
std::vector<std::string> FindHoles(const Drawing& drawing);

}  // namespace Orvanta
