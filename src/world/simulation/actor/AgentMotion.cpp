/*
 * Passes questions about motion on to the character controller and wire actions to the wire
 * ability, and answers the rest from MovementState. Animator calls, UseJump and the change
 * callbacks have no effect here. _cc and _wireAbility are used without a null check, so both must
 * be set before these functions are called.
 */
#include "animation/Animator.h"
#include "simulation/actor/OVNetworkObjectController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

Vector3 OVNetworkObjectController::Velocity() const {
    return _cc->Velocity;
}

// Widens the controller's two-dimensional direction: its x and y are kept, and no z is passed.
Vector3 OVNetworkObjectController::InputDirection() const {
    const Vector2 direction = _cc->InputDirection;
    return {direction.x, direction.y};
}

bool OVNetworkObjectController::IsGrounded() const {
    return _cc->IsGrounded;
}

// A jump off a wall counts as well.
bool OVNetworkObjectController::IsJumping() const {
    return MovementState == MovementStates::Jumping || MovementState == MovementStates::WallJumping;
}

// False while a wire is being shot or is hooked, true in the other movement states.
bool OVNetworkObjectController::Flippable() const {
    return MovementState != MovementStates::HookingWire && MovementState != MovementStates::ShootingWire;
}

void OVNetworkObjectController::SetTrigger(AnimatorKey) {}

void OVNetworkObjectController::SetBool(AnimatorKey, bool) {}

void OVNetworkObjectController::ShootWire() {
    _wireAbility->ShootWire();
}

void OVNetworkObjectController::CancelWire(bool releaseWire) {
    _wireAbility->Cancel(releaseWire);
}

void OVNetworkObjectController::ForceJump() {
    _cc->ForceJump();
}

bool OVNetworkObjectController::UseJump() {
    return false;
}

void OVNetworkObjectController::OnActiveAnimatorChanged() {}

void OVNetworkObjectController::OnConditionStateChanged() {}

void OVNetworkObjectController::OnMovementStateChanged(MovementStates, MovementStates) {}

}  // namespace Orvanta
