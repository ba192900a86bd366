#pragma once

#include <string_view>

#include "data/maps/ThemeData.h"

namespace Orvanta::Backend {

// Returns a random map that is as difficult as the rating requires, and not the map `last` if there are
// others.
const MapData& MapFor(float rating, std::string_view last);

}  // namespace Orvanta::Backend
