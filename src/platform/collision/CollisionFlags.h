#pragma once

#include <cstdint>

namespace Orvanta {

// The sides on which a mover touched solid colliders.
enum class CollisionFlags : uint8_t { None = 0, Sides = 1, Above = 2, Below = 4 };

constexpr CollisionFlags operator|(CollisionFlags a, CollisionFlags b) {
    return CollisionFlags(uint8_t(a) | uint8_t(b));
}
constexpr CollisionFlags& operator|=(CollisionFlags& a, CollisionFlags b) {
    return a = a | b;
}
// Returns whether the two have a flag in common.
constexpr bool operator&(CollisionFlags a, CollisionFlags b) {
    return uint8_t(a) & uint8_t(b);
}

}  // namespace Orvanta
