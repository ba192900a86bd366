#include "simulation/actor/ObjectMovement.h"

#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(ObjectMovement)

void ObjectMovement::HandleMovement() {
    Agent& agent = Actor().Agent();
    const MovementStates state = agent.MovementState;
    if (agent.ConditionState >= ObjectConditions::Frozen || !AbilityAuthorized() ||
        state == MovementStates::HookingWire)
        return;
    OVNetworkCharacterController& mover = agent.NetworkCC();
    const Vector3 velocity = mover.Velocity;
    if (MovementForbidden) mover.InputDirection = {};
    const auto [turnedFrom, turningTo] = std::pair(mover.Fields.TurnedFrom, mover.Fields.TurningTo);
    if (state == MovementStates::Turning && (turnedFrom * velocity.x <= 0 || turningTo * velocity.x >= 0)) {
        agent.MovementState = MovementStates::Running;
        return;
    }
    if (state == MovementStates::Idle && std::abs(velocity.x) > _idleThreshold) {
        agent.MovementState = MovementStates::Running;
        return;
    }
    const bool onFeet =
        state == MovementStates::Running || (state == MovementStates::Falling && mover.IsGrounded);
    if (onFeet && std::abs(velocity.x) + std::abs(velocity.y) <= _idleThreshold)
        agent.MovementState = MovementStates::Idle;
    if (state == MovementStates::WallSliding) mover.InputDirection = {};
}

}  // namespace Orvanta
