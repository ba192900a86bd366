#pragma once

#include "core/Vector.h"
#include "level/format/RecordClass.h"

namespace Orvanta {

// A cell of a map, counted from the middle of the map.
struct Grid {
    int32_t X = 0, Y = 0;
    MAP_MEMBERS(X, Y)

    // True if the cell is in a range that is larger than any map, and small enough for calculations not to
    // overflow.
    bool IsValid() const { return X >= -100'000 && X <= 100'000 && Y >= -100'000 && Y <= 100'000; }

    operator Vector2Int() const { return {X, Y}; }
    friend bool operator==(Grid, Grid) = default;
};

}  // namespace Orvanta
