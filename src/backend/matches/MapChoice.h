#pragma once

#include <string_view>

#include "data/maps/ThemeData.h"

namespace Orvanta::Backend {

// A map that is as hard as a player of this rating is good, and another one than the last time.
const MapData& MapFor(float rating, std::string_view last);

}  // namespace Orvanta::Backend
