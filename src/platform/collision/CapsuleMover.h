#pragma once

#include "collision/Collider.h"
#include "collision/CollisionFlags.h"
#include "collision/Slide.h"

namespace Orvanta {

// A solid collider that a CapsuleMover touches, and where.
struct MoverHit {
    Ref<Collider> Other;
    Vector3 Point, Normal;
};

// A character controller: moves its object through the level as a capsule that always stands upright. The
// capsule stops at solid colliders, slides along them and follows the ground. The components of the object
// are notified of each collider that it touches, by OnMoverHit.
//
// Setting the object's position directly ignores all colliders. The next Move then first pushes the capsule
// out of the colliders that it overlaps.
class CapsuleMover final : public CapsuleCollider {
public:
    // Returns the sides on which the capsule touched solid colliders.
    CollisionFlags Move(Vector3 displacement);
    // Returns how far the mover would get if something carried or pushed it by this displacement. Doesn't
    // move the mover. The carrier can't block it.
    Vector3 AllowedMove(Vector3 displacement, const Collider* carrier = nullptr);
    CollisionFlags Flags() const { return _flags; }  // the result of the last Move
    bool IsGrounded() const { return _flags & CollisionFlags::Below; }

    // The height of the highest step that the mover climbs without a jump.
    void SetStepHeight(float height) { _stepHeight = height; }

    Geometry::Shape WorldShape() const override;
    bool IsMover() const override { return true; }

private:
    void PrepareSlide();
    void NotifyOfHits();

    float _skin = 0.01f;     // the gap that is kept between the capsule and solid colliders
    float _slopeLimit = 50;  // the steepest ground to stand on, in degrees
    float _stepHeight = 0;
    TEMPLATE_FIELDS(_skin, _slopeLimit, _stepHeight)

    CollisionFlags _flags = CollisionFlags::None;
    Slide _slide;
    // NotifyOfHits uses these two lists. They are members only to reuse their memory.
    std::vector<MoverHit> _hits;
    std::vector<Ref<Component>> _listeners;
};

}  // namespace Orvanta
