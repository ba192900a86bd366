/*
 * Provides small value types for 2D and 3D float arithmetic and for integer grid cells, with free
 * functions that work on them. The compound assignments hold the float arithmetic; the binary
 * operators take their left operand by value and build on them. A Vector2 converts implicitly to a
 * Vector3 with z = 0, so Cross and Distance accept it too, while xy() is the explicit way back.
 * The hash lets cells be keys of unordered containers.
 */
#pragma once

#include <cmath>
#include <cstdint>

// Vectors. In world space, x points right, y up and z away from the viewer.

namespace Orvanta {

struct Vector2 {
    float x = 0, y = 0;

    friend constexpr bool operator==(const Vector2&, const Vector2&) = default;
    constexpr Vector2 operator-() const { return {-x, -y}; }
    // The commas run the assignments from left to right and yield *this, so calls can be chained.
    constexpr Vector2& operator+=(Vector2 o) { return x += o.x, y += o.y, *this; }
    constexpr Vector2& operator-=(Vector2 o) { return x -= o.x, y -= o.y, *this; }
    constexpr Vector2& operator*=(float f) { return x *= f, y *= f, *this; }
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return a += b; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return a -= b; }
    friend constexpr Vector2 operator*(Vector2 a, float f) { return a *= f; }
    friend constexpr Vector2 operator*(float f, Vector2 a) { return a *= f; }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    Vector2 Normalized() const;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}

    friend constexpr bool operator==(const Vector3&, const Vector3&) = default;
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(Vector3 o) { return x += o.x, y += o.y, z += o.z, *this; }
    constexpr Vector3& operator-=(Vector3 o) { return x -= o.x, y -= o.y, z -= o.z, *this; }
    constexpr Vector3& operator*=(float f) { return x *= f, y *= f, z *= f, *this; }
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return a += b; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return a -= b; }
    friend constexpr Vector3 operator*(Vector3 a, float f) { return a *= f; }
    friend constexpr Vector3 operator*(float f, Vector3 a) { return a *= f; }
    // Multiplies by the rounded reciprocal, so results can differ slightly from a true division.
    // With f = 0 the reciprocal is infinite, and components that are 0 become NaN.
    friend constexpr Vector3 operator/(Vector3 a, float f) { return a *= 1 / f; }

    constexpr Vector2 xy() const { return {x, y}; }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    Vector3 Normalized() const;

    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
};

// A cell of the level's grid, or a size in cells.
struct Vector2Int {
    int32_t x = 0, y = 0;

    friend constexpr bool operator==(const Vector2Int&, const Vector2Int&) = default;
    friend constexpr Vector2Int operator+(Vector2Int a, Vector2Int b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2Int operator-(Vector2Int a, Vector2Int b) { return {a.x - b.x, a.y - b.y}; }
};

// A vector that isn't longer than this has no usable direction, so normalising it returns zero.
inline constexpr float ShortestDirection = 1e-5f;

inline Vector2 Vector2::Normalized() const {
    const float length = Length();
    // A NaN length fails the comparison as well and gives zero. For example, (3, 4) has length 5
    // and becomes (0.6, 0.8).
    return length > ShortestDirection ? *this * (1 / length) : Vector2{};
}

inline Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > ShortestDirection ? *this * (1 / length) : Vector3{};
}

constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The order matters: Cross(Right(), Up()) is Forward(), and swapping the two gives -Forward().
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
// Multiplies component by component.
constexpr Vector3 Scaled(Vector3 a, Vector3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

inline float Distance(Vector3 a, Vector3 b) {
    return (a - b).Length();
}
// t isn't clamped, so values outside 0 to 1 extrapolate: Lerp(2, 6, 1.5f) is 8.
constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * t;
}
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * t;
}

}  // namespace Orvanta

template <>
struct std::hash<Orvanta::Vector2Int> {
    size_t operator()(Orvanta::Vector2Int cell) const noexcept {
        // x fills the upper 32 bits and y the lower. The cast to uint32_t keeps the sign bits of a
        // negative y out of x's half: (1, -1) packs to 0x00000001FFFFFFFF. The unsigned product
        // wraps, and the shift drops its lowest 17 bits.
        return (uint64_t(uint32_t(cell.x)) << 32 | uint32_t(cell.y)) * 0x9E3779B97F4A7C15ull >> 17;
    }
};
