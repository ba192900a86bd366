#pragma once

#include <limits>
#include <span>

#include "collision/Collider.h"
#include "objects/Layer.h"

// What lies in the level's plane. Depth is ignored, triggers are found like everything else, and the answers
// always come in the same order.

namespace Orvanta {

struct CastHit {
    Ref<Collider> Other;
    Vector3 Point, Normal;
    float Distance = 0;

    explicit operator bool() const { return bool(Other); }
};

inline constexpr float Unlimited = std::numeric_limits<float>::infinity();

// The first collider that a ray meets. One that contains the origin is not met.
CastHit Raycast(
    Vector3 origin, Vector3 direction, float length = Unlimited, LayerMask layers = LayerMask::All());

// The first collider that an upright box meets on its way, apart from those that it touches from the start.
CastHit BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, float length = Unlimited,
    LayerMask layers = LayerMask::All());

// All of them, nearest first, as many as there is room for. The box also meets what it touches from the
// start, at the distance 0.
std::span<CastHit> BoxCastAll(Vector3 center, Vector3 halfExtents, Vector3 direction, float length,
    LayerMask layers, std::span<CastHit> room);

// Which colliders reach into a box or circle, the oldest first, as many as there is room for. Touching its
// edge is not enough.
std::span<Ref<Collider>> OverlapBox(
    Vector3 center, Vector3 halfExtents, LayerMask layers, std::span<Ref<Collider>> room);
std::span<Ref<Collider>> OverlapCircle(
    Vector3 center, float radius, LayerMask layers, std::span<Ref<Collider>> room);

bool CheckBox(Vector3 center, Vector3 halfExtents, LayerMask layers = LayerMask::All());
bool CheckCircle(Vector3 center, float radius, LayerMask layers = LayerMask::All());

}  // namespace Orvanta
