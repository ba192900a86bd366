#pragma once

#include <algorithm>

namespace Orvanta {

enum class InteractionType {
#define MAP_OBJECT(kind, number, saves, Save) kind = number,
#include "data/maps/MapObjects.inc"

    // These kinds of objects have been removed from maps. Don't use their numbers for new kinds.
    TimingDropBlock = 6,
    BoostArea = 11,
    WirePoint = 13,
    Button = 17,

    // Stands for no type. The value is one more than the highest number of a type.
    MAX = std::max({
#define MAP_OBJECT(kind, number, saves, Save) number,
#include "data/maps/MapObjects.inc"
          }) +
          1,
};

}  // namespace Orvanta
