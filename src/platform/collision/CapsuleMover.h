#pragma once

#include "collision/Collider.h"
#include "collision/CollisionFlags.h"
#include "collision/Slide.h"

namespace Orvanta {

struct MoverHit {
    Ref<Collider> Other;
    Vector3 Point, Normal;
};

// Moves its object through the level as a capsule that always stands upright. It stops at what is solid, slides
// along it and stays on the ground, and tells the components of its object by OnMoverHit what it ran into.
//
// Only Move does this. Who writes the object's pose puts it there, whatever is in the way; the next move first
// gets out of it.
class CapsuleMover final : public CapsuleCollider {
public:
    // Where it was touched on the way.
    CollisionFlags Move(Vector3 displacement);
    CollisionFlags Flags() const { return _flags; }  // of the last move
    bool IsGrounded() const { return _flags & CollisionFlags::Below; }

    Geometry::Shape WorldShape() const override;
    bool IsMover() const override { return true; }

private:
    void TellHits();

    float _skin = 0.01f;    // kept free around it
    float _steepest = 50;   // slope that it can walk on, in degrees
    float _stepHeight = 0;  // that it walks up as if it were none
    TEMPLATE_FIELDS(_skin, _steepest, _stepHeight)

    CollisionFlags _flags = CollisionFlags::None;
    Slide _slide;
};

}  // namespace Orvanta
