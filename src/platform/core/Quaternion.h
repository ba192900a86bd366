#pragma once

#include "core/Vector.h"

namespace Orvanta {

// A rotation. Angles are in degrees: a yaw of 90 faces +x, a positive z turn is counter-clockwise on the
// screen, and Euler angles turn by roll, then pitch, then yaw. They read back as 0 to 360.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
    friend Quaternion operator*(Quaternion a, Quaternion b);
    friend Vector3 operator*(Quaternion turn, Vector3 v);

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    Vector3 Euler() const;
    // The direction that the z axis is turned to. Within 1e-6 of an axis it is that axis exactly: rules
    // ask whether a runner faces "1", and 32-bit turns give 0.99999994.
    Vector3 Forward() const;

    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion About(Vector3 axis, float degrees);
    // Faces the given direction with the head up; no direction gives no rotation.
    static Quaternion Look(Vector3 direction);
};

Quaternion Slerp(Quaternion from, Quaternion to, float t);
float AngleBetween(Quaternion a, Quaternion b);

}  // namespace Orvanta
