#pragma once

#include "core/Vector.h"

namespace Orvanta {

// A rotation. Angles are in degrees. A yaw of 90 faces +x, and a positive rotation about z is
// counter-clockwise on the screen. Euler angles (pitch, yaw, roll) are applied in the order roll, pitch, yaw,
// and Euler() returns them from 0 to below 360.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
    friend Quaternion operator*(Quaternion a, Quaternion b);
    friend Vector3 operator*(Quaternion rotation, Vector3 v);

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    Vector3 Euler() const;
    // Returns the direction of the rotated z axis. Components that are nearly -1, 0 or 1 are rounded to
    // exactly that number. Game rules need exactly 1 for a runner that faces right, but without the rounding
    // it could be 0.99999994.
    Vector3 Forward() const;

    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion About(Vector3 axis, float degrees);
    // Returns the rotation without roll that faces a direction, or the identity if the direction is zero.
    static Quaternion Look(Vector3 direction);
};

Quaternion Slerp(Quaternion from, Quaternion to, float t);
float AngleBetween(Quaternion a, Quaternion b);
// Returns half the size of the smallest axis-aligned box that contains a rotated box.
Vector3 HalfSizeOfRotatedBox(Vector3 halfSize, Quaternion rotation);

}  // namespace Orvanta
