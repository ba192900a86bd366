#include "simulation/actor/ObjectMovement.h"

#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(ObjectMovement)

// Returns true if a turn is complete. The product of two horizontal speeds is positive if they have the same
// direction, and negative if they have opposite directions.
static bool HasTurned(float speedBeforeTurn, float turnDirection, float speedX) {
    const bool hasLeftOldDirection = speedBeforeTurn * speedX <= 0;
    const bool hasNewDirection = turnDirection * speedX >= 0;
    return hasLeftOldDirection || hasNewDirection;
}

// Updates the state of a runner who stands, runs, turns or has landed.
void ObjectMovement::HandleMovement() {
    Agent& agent = Actor().Agent();
    const MovementStates state = agent.MovementState;
    const ObjectConditions condition = agent.ConditionState;
    const bool canMove = condition == ObjectConditions::Normal || condition == ObjectConditions::Damaged;
    if (!canMove || !AbilityAuthorized() || state == MovementStates::HookingWire) return;
    OVNetworkCharacterController& mover = agent.NetworkCC();
    const bool canSteer = !MovementForbidden && state != MovementStates::WallSliding;
    if (!canSteer) mover.InputDirection = {};  // until the next input sets a direction
    const Vector3 velocity = mover.Velocity;
    const bool movesSideways = std::abs(velocity.x) > _idleThreshold;
    const bool hasStopped = std::abs(velocity.x) + std::abs(velocity.y) <= _idleThreshold;
    switch (state) {
        case MovementStates::Turning:
            if (HasTurned(mover.Fields.SpeedBeforeTurn, mover.Fields.TurnDirection, velocity.x))
                agent.MovementState = MovementStates::Running;
            break;
        case MovementStates::Idle:
            if (movesSideways) agent.MovementState = MovementStates::Running;
            break;
        case MovementStates::Running:
            if (hasStopped) agent.MovementState = MovementStates::Idle;
            break;
        case MovementStates::Falling:  // a rare case, because a landing normally sets the state Running
            if (hasStopped && mover.IsGrounded) agent.MovementState = MovementStates::Idle;
            break;
        default:
            break;
    }
}

}  // namespace Orvanta
