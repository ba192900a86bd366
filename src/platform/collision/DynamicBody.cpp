/*
 * Moves a thrown body tick by tick: gravity changes the velocity, and Slide cuts or bends the
 * resulting step at solid colliders.
 */
#include "collision/DynamicBody.h"

#include "collision/CollisionSpace.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(DynamicBody)

namespace {
constexpr float TickSeconds = 1.f / 60;
}

void DynamicBody::OnEnabled() {
    Collisions().Add(*this);
}

void DynamicBody::SetKinematic(bool kinematic) {
    _kinematic = kinematic;
    if (kinematic) _velocity = {};
}

void DynamicBody::Push(Vector3 force) {
    if (!_kinematic) _velocity += force * TickSeconds;
}

void DynamicBody::MoveOn() {
    if (_kinematic) return;
    // Gravity counts before the step, so it already acts in this tick.
    if (_gravity) _velocity.y -= _fallAcceleration * TickSeconds;
    const Vector3 step = _velocity * TickSeconds;
    const Collider* collider = Object().Get<Collider>();
    if (!collider || !collider->Active() || collider->IsTrigger()) {
        Object().Translate(step);
        return;
    }
    _slide.Move(*collider, step);
    if (_slide.Moved() != Geometry::Point{}) Object().Translate(_slide.Moved().ToVector());
    // The flag Below stops the body completely, sideways too. After any other contact, the
    // velocity is what was really moved: 0.05 in a tick gives 3 per second.
    if (_slide.Flags() & CollisionFlags::Below)
        _velocity = {};
    else if (_slide.Flags() != CollisionFlags::None)
        _velocity = _slide.Moved().ToVector() * (1 / TickSeconds);
}

}  // namespace Orvanta
