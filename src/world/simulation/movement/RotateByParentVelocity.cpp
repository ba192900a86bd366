/*
 * Sets the rotation of attached effects: one component tilts with a runner's velocity, the other
 * cancels the rotation that a parent passes on.
 */
#include "simulation/movement/RotateByParentVelocity.h"

#include <cmath>

#include "core/Angle.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(RotateByParentVelocity)
REGISTER_COMPONENT(FixRotation)

void RotateByParentVelocity::OnUpdate() {
    if (!_controller || !_controller->IsValid()) return SetEnabled(false);
    const Vector3 velocity = _controller->Velocity();
    // Dropping the sign of x makes (-3, 3) tilt like (3, 3).
    const float angleOfAscent = AngleOf({std::abs(velocity.x), velocity.y});
    Object().SetLocalRotation(Quaternion::FromEuler({0, 0, angleOfAscent}));
}

void FixRotation::OnLateUpdate() {
    if (Object().Parent() && FixType != Type::None) Object().SetRotation({});
}

}  // namespace Orvanta
