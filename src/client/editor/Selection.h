#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Identifies an object or a decoration on the map by its cell.
struct Selection {
    Vector2Int Cell;
    bool IsDecoration = false;
    friend bool operator==(const Selection&, const Selection&) = default;
};

}  // namespace Orvanta
