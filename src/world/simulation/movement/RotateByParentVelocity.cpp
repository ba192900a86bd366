#include "simulation/movement/RotateByParentVelocity.h"

#include <numbers>

#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(RotateByParentVelocity)
REGISTER_COMPONENT(FixRotation)

void RotateByParentVelocity::OnUpdate() {
    if (!_controller || !_controller->IsValid()) return SetEnabled(false);
    const Vector3 velocity = _controller->Velocity().Normalized(), forward = _controller->Object().Forward();
    const float angle = std::atan2(Cross(velocity, forward).z, Dot(velocity, forward));
    const float degrees = velocity == Vector3{} ? 0 : angle * float(180 / std::numbers::pi);
    Object().SetLocalRotation(Quaternion::FromEuler({degrees * forward.x, 0, 0}));
}

void FixRotation::OnLateUpdate() {
    if (Object().Parent() && FixType != Type::None) Object().SetRotation(Quaternion::FromEuler({0, 90, 0}));
}

}  // namespace Orvanta
