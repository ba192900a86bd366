/*
 * Converts Euler angles, an axis with an angle, or a direction to quaternions, and combines,
 * applies and blends them. Look passes its yaw and pitch to FromEuler, which multiplies three
 * results of About. Angles are degrees outside and radians only for the trigonometric functions.
 * Rotating a vector, Euler and AngleBetween rely on unit quaternions and don't normalize their
 * input.
 */
#include "core/Quaternion.h"

#include <algorithm>
#include <numbers>

namespace Orvanta {

namespace {

constexpr float RadiansPerDegree = std::numbers::pi_v<float> / 180;

// Returns the angle in degrees, from 0 to below 360.
float ToPositiveDegrees(float radians) {
    const float remainder = std::fmod(radians / RadiansPerDegree, 360.f);
    const float positive = remainder < 0 ? remainder + 360 : remainder;
    // Adding 360 to a tiny negative remainder such as -0.000001 rounds to exactly 360, which must
    // become 0.
    return positive >= 360 ? 0 : positive;
}

float SnapToAxis(float component) {
    for (const float axis : {-1.f, 0.f, 1.f})
        if (std::abs(component - axis) < 1e-6f) return axis;
    return component;
}

}  // namespace

// The product applies b first, then a, so the order of the factors matters.
Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
        a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(Quaternion rotation, Vector3 v) {
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 perpendicular = 2 * Cross(axis, v);
    return v + rotation.w * perpendicular + Cross(axis, perpendicular);
}

Vector3 Quaternion::Forward() const {
    const Vector3 forward = *this * Vector3::Forward();
    return {SnapToAxis(forward.x), SnapToAxis(forward.y), SnapToAxis(forward.z)};
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    if (length < ShortestDirection) return {};
    return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::About(Vector3 axis, float degrees) {
    const Vector3 unit = axis.Normalized();
    // A quaternion holds half the angle: 90 degrees about y gives y = w = 0.7071.
    const float half = degrees * RadiansPerDegree / 2;
    const float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees) {
    return About(Vector3::Up(), degrees.y) * About(Vector3::Right(), degrees.x) *
           About(Vector3::Forward(), degrees.z);
}

Vector3 Quaternion::Euler() const {
    // Rounding can push the sine slightly past 1, where asin would return NaN.
    const float sinePitch = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    const bool isVertical = std::abs(sinePitch) > 0.999999f;
    if (isVertical) {
        // At a pitch of 90 or 270 degrees, yaw and roll turn around the same axis (gimbal lock). So return
        // the whole turn as yaw.
        const float pitch = sinePitch > 0 ? 90 : 270;
        // For example, at a pitch of 90, a yaw of 30 and a roll of 10 come back as a yaw of 20. At
        // 270 they add up to 40.
        const float yaw = ToPositiveDegrees(2 * std::atan2(y, w));
        return {pitch, yaw, 0};
    }
    // asin only covers -90 to 90, so the angles can differ from those given to FromEuler: (120, 0,
    // 0) comes back as (60, 180, 180), which is the same rotation.
    const float pitch = ToPositiveDegrees(std::asin(sinePitch));
    const float yaw = ToPositiveDegrees(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)));
    const float roll = ToPositiveDegrees(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)));
    return {pitch, yaw, roll};
}

Quaternion Quaternion::Look(Vector3 direction) {
    const Vector3 forward = direction.Normalized();
    if (forward == Vector3{}) return {};
    const float yaw = std::atan2(forward.x, forward.z) / RadiansPerDegree;
    // A positive pitch turns the view down, hence the minus sign: straight up is a pitch of -90.
    const float pitch = -std::asin(std::clamp(forward.y, -1.f, 1.f)) / RadiansPerDegree;
    return FromEuler({pitch, yaw, 0});
}

Quaternion Slerp(Quaternion from, Quaternion to, float t) {
    t = std::clamp(t, 0.f, 1.f);
    float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    if (dot < 0) {  // -to is the same rotation as `to`, but nearer to `from`
        to = {-to.x, -to.y, -to.z, -to.w};
        dot = -dot;
    }
    // Keep these linear weights for nearly equal rotations. The result is practically the same, and the
    // formula below could divide by zero.
    float fromWeight = 1 - t, toWeight = t;
    constexpr float nearlyEqual = 0.9995f;
    if (dot < nearlyEqual) {
        // This is half the angle of the turn between the rotations. For a turn of 90 degrees it is
        // 45, and at t = 0.5 both weights are 0.541.
        const float angle = std::acos(dot);
        fromWeight = std::sin((1 - t) * angle) / std::sin(angle);
        toWeight = std::sin(t * angle) / std::sin(angle);
    }
    const Quaternion between{fromWeight * from.x + toWeight * to.x, fromWeight * from.y + toWeight * to.y,
        fromWeight * from.z + toWeight * to.z, fromWeight * from.w + toWeight * to.w};
    // The linear weights give a quaternion slightly shorter than 1, so restore the length.
    return between.Normalized();
}

float AngleBetween(Quaternion a, Quaternion b) {
    // The sign is dropped because a quaternion and its negative are the same rotation.
    const float dot = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
    // The limit also catches a product that rounding has pushed above 1, for which acos would
    // return NaN.
    return dot > 0.9999999f ? 0 : 2 * std::acos(dot) / RadiansPerDegree;
}

Vector3 HalfSizeOfRotatedBox(Vector3 halfSize, Quaternion rotation) {
    const Vector3 x = rotation * Vector3{halfSize.x, 0};
    const Vector3 y = rotation * Vector3{0, halfSize.y};
    const Vector3 z = rotation * Vector3{0, 0, halfSize.z};
    // The farthest corner along an axis adds up the three rotated half edges regardless of sign. A
    // half size of (2, 1, 0) turned by 45 degrees about z gives 1.41 + 0.71 = 2.12 in both x and
    // y.
    return {std::abs(x.x) + std::abs(y.x) + std::abs(z.x), std::abs(x.y) + std::abs(y.y) + std::abs(z.y),
        std::abs(x.z) + std::abs(y.z) + std::abs(z.z)};
}

}  // namespace Orvanta
