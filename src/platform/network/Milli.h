#pragma once

#include <cmath>
#include <cstdint>

#include "core/Quaternion.h"

namespace Orvanta {

// A fixed-point number, stored and sent as a count of thousandths. Floats are rounded to the nearest
// thousandth, and halves away from zero.
struct Milli {
    int32_t Count = 0;

    constexpr Milli() = default;
    Milli(float value) : Count(int32_t(std::lround(double(value) * 1000))) {}
    operator float() const { return float(Count * 0.001); }
};

struct MilliVector2 {
    Milli x, y;

    constexpr MilliVector2() = default;
    MilliVector2(Vector2 v) : x(v.x), y(v.y) {}
    operator Vector2() const { return {x, y}; }
};

struct MilliVector3 {
    Milli x, y, z;

    constexpr MilliVector3() = default;
    MilliVector3(Vector3 v) : x(v.x), y(v.y), z(v.z) {}
    operator Vector3() const { return {x, y, z}; }
};

// A rotation that is accurate to about a tenth of a degree.
struct MilliQuaternion {
    Milli x, y, z, w;

    constexpr MilliQuaternion() = default;
    MilliQuaternion(Quaternion q) : x(q.x), y(q.y), z(q.z), w(q.w) {}
    operator Quaternion() const { return Quaternion{x, y, z, w}.Normalized(); }
};

// The type that game code uses for a stored type. For example, game code reads and writes a Replicated<Milli>
// as a float.
template <class Stored>
struct GameTypeOf {
    using Type = Stored;
};
template <>
struct GameTypeOf<Milli> {
    using Type = float;
};
template <>
struct GameTypeOf<MilliVector2> {
    using Type = Vector2;
};
template <>
struct GameTypeOf<MilliVector3> {
    using Type = Vector3;
};
template <>
struct GameTypeOf<MilliQuaternion> {
    using Type = Quaternion;
};

}  // namespace Orvanta
