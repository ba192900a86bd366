#pragma once

#include "collision/Collider.h"
#include "collision/CollisionFlags.h"
#include "collision/Slide.h"

namespace Orvanta {

struct MoverHit {
    Ref<Collider> Other;
    Vector3 Point, Normal;
};

// Moves its object through the level as a capsule that always stands upright. It stops at what is solid,
// slides along it and stays on the ground, and tells the components of its object by OnMoverHit what it ran
// into.
//
// Only Move does this. Who writes the object's pose puts it there, whatever is in the way; the next move
// first gets out of it.
class CapsuleMover final : public CapsuleCollider {
public:
    // Where it was touched on the way.
    CollisionFlags Move(Vector3 displacement);
    // How far something can take it along, or push it, which isn't in its way itself.
    Vector3 AllowedMove(Vector3 displacement, const Collider* carrier = nullptr);
    CollisionFlags Flags() const { return _flags; }  // of the last move
    bool IsGrounded() const { return _flags & CollisionFlags::Below; }

    // The highest step that it walks up as if there were none.
    void SetStepHeight(float height) { _stepHeight = height; }

    Geometry::Shape WorldShape() const override;
    bool IsMover() const override { return true; }

private:
    void TellHits();

    float _skin = 0.01f;     // kept free around it
    float _slopeLimit = 50;  // degrees; what is steeper can't be stood on
    float _stepHeight = 0;
    TEMPLATE_FIELDS(_skin, _slopeLimit, _stepHeight)

    CollisionFlags _flags = CollisionFlags::None;
    Slide _slide;
    std::vector<MoverHit> _hits;  // kept for their room
    std::vector<Ref<Component>> _listeners;
};

}  // namespace Orvanta
