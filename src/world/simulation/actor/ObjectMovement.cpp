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
    if (MovementForbidden) mover.InputDirection = {};
    const Vector3 velocity = mover.Velocity;
    const float speed = std::abs(velocity.x) + std::abs(velocity.y);
    const bool hasTurned =
        mover.Fields.TurnedFrom * velocity.x <= 0 || mover.Fields.TurningTo * velocity.x >= 0;
    const bool isOnFeet =
        state == MovementStates::Running || (state == MovementStates::Falling && mover.IsGrounded);

    if (state == MovementStates::Turning && hasTurned)
        agent.MovementState = MovementStates::Running;
    else if (state == MovementStates::Idle && std::abs(velocity.x) > _idleThreshold)
        agent.MovementState = MovementStates::Running;
    else if (isOnFeet && speed <= _idleThreshold)
        agent.MovementState = MovementStates::Idle;
    else if (state == MovementStates::WallSliding)
        mover.InputDirection = {};
}

}  // namespace Orvanta
