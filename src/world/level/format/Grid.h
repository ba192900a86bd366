#pragma once

#include "core/Vector.h"
#include "level/format/RecordClass.h"

namespace Orvanta {

// A cell. Maps count cells from their middle.
struct Grid {
    int32_t X = 0, Y = 0;
    MAP_MEMBERS(X, Y)

    // Far enough for any map, and near enough to reckon with.
    bool IsSound() const { return X >= -100'000 && X <= 100'000 && Y >= -100'000 && Y <= 100'000; }

    operator Vector2Int() const { return {X, Y}; }
    friend bool operator==(Grid, Grid) = default;
};

}  // namespace Orvanta
