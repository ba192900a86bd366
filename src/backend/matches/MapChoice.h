#pragma once

#include <string_view>

#include "data/maps/ThemeData.h"

namespace Orvanta::Backend {

// Returns a random map that is as difficult as the rating requires. Doesn't return `previousMap` if there are
// other such maps.
const MapData& MapForRating(float rating, std::string_view previousMap);

}  // namespace Orvanta::Backend
