#pragma once

#include <string_view>

#include "data/maps/ThemeData.h"

namespace Orvanta::Backend {

// Returns a random map that is as difficult as the rating requires, and not `previousMap` if there are
// others.
const MapData& MapForRating(float rating, std::string_view previousMap);

}  // namespace Orvanta::Backend
