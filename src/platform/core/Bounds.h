/*
 * Stores an axis-aligned box as its centre and full size, and converts between this form and two
 * opposite corners.
 */
#pragma once

#include <cmath>

#include "core/Vector.h"

namespace Orvanta {

// An axis-aligned box.
struct Bounds {
    Vector3 Center;
    Vector3 Size;

    constexpr Vector3 Min() const { return Center - Size * 0.5f; }
    constexpr Vector3 Max() const { return Center + Size * 0.5f; }

    static constexpr Bounds Between(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, max - min}; }
};

}  // namespace Orvanta
