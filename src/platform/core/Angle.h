#pragma once

#include <cmath>
#include <numbers>

#include "core/Vector.h"

namespace Orvanta {

// Returns the angle of a direction in degrees, from -180 to 180: 0 points right, 90 up, -90 down.
inline float AngleOf(Vector2 direction) {
    return std::atan2(direction.y, direction.x) * float(180 / std::numbers::pi);
}

}  // namespace Orvanta
