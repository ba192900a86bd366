#include "simulation/actor/ObjectMovement.h"

#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(ObjectMovement)

// Updates the state of a runner who stands, runs or turns.
void ObjectMovement::HandleMovement() {
    Agent& agent = Actor().Agent();
    const MovementStates state = agent.MovementState;
    const bool canMove = agent.ConditionState < ObjectConditions::Frozen && AbilityAuthorized();
    if (!canMove || state == MovementStates::HookingWire) return;
    OVNetworkCharacterController& mover = agent.NetworkCC();
    if (MovementForbidden) mover.InputDirection = {};
    const Vector3 velocity = mover.Velocity;

    // A product of two horizontal speeds is negative if they point in opposite directions.
    const bool hasLeftOldDirection = mover.Fields.TurnedFrom * velocity.x <= 0;
    const bool hasNewDirection = mover.Fields.TurningTo * velocity.x >= 0;
    const bool startsRunning = std::abs(velocity.x) > _idleThreshold;
    const bool hasStopped = std::abs(velocity.x) + std::abs(velocity.y) <= _idleThreshold;
    const bool isOnFeet =
        state == MovementStates::Running || (state == MovementStates::Falling && mover.IsGrounded);

    if (state == MovementStates::Turning && (hasLeftOldDirection || hasNewDirection))
        agent.MovementState = MovementStates::Running;
    else if (state == MovementStates::Idle && startsRunning)
        agent.MovementState = MovementStates::Running;
    else if (isOnFeet && hasStopped)
        agent.MovementState = MovementStates::Idle;
    else if (state == MovementStates::WallSliding)
        mover.InputDirection = {};  // until the next input sets a direction
}

}  // namespace Orvanta
