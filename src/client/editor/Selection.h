#pragma once

#include "core/Vector.h"

namespace Orvanta {

// An object or a decoration on the map, by the cell that it is known by.
struct Selection {
    Vector2Int Cell;
    bool IsDecoration = false;
    friend bool operator==(const Selection&, const Selection&) = default;
};

}  // namespace Orvanta
