#pragma once

#include <limits>
#include <span>

#include "collision/Collider.h"
#include "objects/Layer.h"

// Queries for colliders in the x-y plane. They ignore z and include triggers. The order of their results
// doesn't depend on how colliders are stored, so that the simulation is deterministic.

namespace Orvanta {

// The collider that a ray or a moving box hits. If there is none, `if (hit)` is false.
struct CastHit {
    Ref<Collider> Other;
    Vector3 Point, Normal;
    float Distance = 0;

    explicit operator bool() const { return bool(Other); }
};

inline constexpr float Unlimited = std::numeric_limits<float>::infinity();

// Returns the first collider that a ray hits. Colliders that contain the origin are ignored.
CastHit Raycast(
    Vector3 origin, Vector3 direction, float length = Unlimited, LayerMask layers = LayerMask::All());

// Returns the first collider that a moving, axis-aligned box hits. Colliders that the box already touches at
// the start are ignored.
CastHit BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, float length = Unlimited,
    LayerMask layers = LayerMask::All());

// Returns all colliders that a moving, axis-aligned box hits, sorted by distance. Colliders that the box
// already touches at the start have the distance 0. The results are stored in the buffer; the farthest are
// dropped if they don't fit.
std::span<CastHit> BoxCastAll(Vector3 center, Vector3 halfExtents, Vector3 direction, float length,
    LayerMask layers, std::span<CastHit> buffer);

// Return the colliders that overlap a box or circle, sorted by Collider::CreationNumber. Colliders that only
// touch its edge don't count. The results are stored in the buffer; the last ones are dropped if they don't
// fit.
std::span<Ref<Collider>> OverlapBox(
    Vector3 center, Vector3 halfExtents, LayerMask layers, std::span<Ref<Collider>> buffer);
std::span<Ref<Collider>> OverlapCircle(
    Vector3 center, float radius, LayerMask layers, std::span<Ref<Collider>> buffer);

// Return whether any collider overlaps a box or circle.
bool CheckBox(Vector3 center, Vector3 halfExtents, LayerMask layers = LayerMask::All());
bool CheckCircle(Vector3 center, float radius, LayerMask layers = LayerMask::All());

}  // namespace Orvanta
