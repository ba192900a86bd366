/*
 * Computes one tick of a creature's movement. Move copies the current state into a StepState, lets
 * the inherited step parts change its speeds, sweeps the capsule with the result, then updates the
 * ground state. The state Jump with a cleared JumpTimer asks the next step to start a jump.
 */
#include "simulation/movement/NetworkNpcController.h"

#include <algorithm>

#include "agents/npcs/BaseNpc.h"
#include "collision/CapsuleMover.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/movement/StepState.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkNpcController)

void NetworkNpcController::OnCreated() {
    OVNetworkCharacterController::OnCreated();
    _npc = Object().GetInChildren<BaseNpc>(Inactive::Include);
}

void NetworkNpcController::Reset() {
    OVNetworkCharacterController::Reset();
    CollisionFlags = Orvanta::CollisionFlags::None;
}

bool NetworkNpcController::BeginJump() {
    if (IsGrounded) JumpedCount = 0;
    if (JumpedCount >= JumpMaxCount) return false;
    JumpTimer = {};
    return true;
}

// Doesn't check JumpMaxCount, so the count can pass the limit. BeginJump then refuses until the
// creature is grounded again.
void NetworkNpcController::ForceJump() {
    _npc->StateType = NpcStateType::Jump;
    IsGrounded = false;
    JumpedCount = JumpedCount + 1;
    JumpTimer = {};
    JumpDirection = TakeOffDirection(Velocity->x);
}

void NetworkNpcController::Move() {
    StepState step = BeginStep();
    const bool isInstantBoost = IsStartInstantBoost;
    const bool keepsVelocity = IsForcedMovement || isInstantBoost;
    if (keepsVelocity) {
        if (isInstantBoost) FaceBoostDirection(step);
    } else {
        ApplyGravity(step);
        Jump(step);
        SetSpeedLimit(step);
        Steer(step);
        UpdateFacing(step);
    }
    CollisionFlags = Sweep(step, {step.speedX, step.speedY, step.startVelocity.z});
    UpdateGrounded();
}

StepState NetworkNpcController::BeginStep() const {
    StepState step;
    step.seconds = Runner().DeltaTime();
    step.startPosition = Object().Position();
    step.startVelocity = Velocity;
    step.state = _npc->StateType == NpcStateType::Jump ? MovementStates::Jumping : MovementStates::Running;
    step.facing = Object().Forward().x;
    step.grounded = IsGrounded;
    step.input = InputDirection;
    step.speedX = Velocity->x;
    // On the ground a downward speed is dropped: -3 becomes 0, while 3 stays 3.
    step.speedY = step.grounded ? std::max(Velocity->y, 0.f) : Velocity->y;
    return step;
}

void NetworkNpcController::UpdateGrounded() {
    // Has to be worked out before IsGrounded is overwritten, or no landing would be noticed.
    const bool hasLanded = !IsGrounded && Controller().IsGrounded();
    IsGrounded = Controller().IsGrounded();
    if (!hasLanded) return;
    JumpedCount = 0;
    // A creature that lands without horizontal speed keeps its state, and a dying one doesn't
    // start running.
    if (Velocity->x != 0 && _npc->StateType != NpcStateType::Die) _npc->StateType = NpcStateType::Run;
}

}  // namespace Orvanta
