#include "core/Quaternion.h"

#include <algorithm>
#include <numbers>

namespace Orvanta {

namespace {

constexpr float Radians = std::numbers::pi_v<float> / 180;

float Turn(float degrees) {
    const float turned = std::fmod(degrees, 360.f);
    const float positive = turned < 0 ? turned + 360 : turned;
    return positive >= 360 ? 0 : positive;
}

float SnapToAxis(float part) {
    for (const float axis : {-1.f, 0.f, 1.f})
        if (std::abs(part - axis) < 1e-6f) return axis;
    return part;
}

}  // namespace

Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
        a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(Quaternion turn, Vector3 v) {
    const Vector3 axis{turn.x, turn.y, turn.z};
    const Vector3 across = 2 * Cross(axis, v);
    return v + turn.w * across + Cross(axis, across);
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
    const float half = degrees * Radians / 2;
    const float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees) {
    return About(Vector3::Up(), degrees.y) * About(Vector3::Right(), degrees.x) *
           About(Vector3::Forward(), degrees.z);
}

Vector3 Quaternion::Euler() const {
    const float sinePitch = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    // Gimbal lock: straight up or down, yaw and roll have the same axis, so their sum is returned as yaw.
    if (std::abs(sinePitch) > 0.999999f)
        return {Turn(std::copysign(90.f, sinePitch)), Turn(2 * std::atan2(y, w) / Radians), 0};
    return {Turn(std::asin(sinePitch) / Radians),
        Turn(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / Radians),
        Turn(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / Radians)};
}

Quaternion Quaternion::Look(Vector3 direction) {
    const Vector3 forward = direction.Normalized();
    if (forward == Vector3{}) return {};
    const float yaw = std::atan2(forward.x, forward.z) / Radians;
    const float pitch = -std::asin(std::clamp(forward.y, -1.f, 1.f)) / Radians;
    return FromEuler({pitch, yaw, 0});
}

Quaternion Slerp(Quaternion from, Quaternion to, float t) {
    t = std::clamp(t, 0.f, 1.f);
    float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    if (dot < 0) {
        to = {-to.x, -to.y, -to.z, -to.w};
        dot = -dot;
    }
    float a = 1 - t, b = t;
    if (dot < 0.9995f) {
        const float angle = std::acos(dot);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    const Quaternion between{
        a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z, a * from.w + b * to.w};
    return between.Normalized();
}

float AngleBetween(Quaternion a, Quaternion b) {
    const float dot = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
    return dot > 0.9999999f ? 0 : 2 * std::acos(dot) / Radians;
}

}  // namespace Orvanta
