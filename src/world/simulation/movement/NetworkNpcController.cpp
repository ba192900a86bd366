#include "simulation/movement/NetworkNpcController.h"

#include <algorithm>

#include "agents/npcs/BaseNpc.h"
#include "collision/CapsuleMover.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/movement/Stride.h"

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

void NetworkNpcController::ForceJump() {
    _npc->StateType = NpcStateType::Jump;
    IsGrounded = false;
    JumpedCount = JumpedCount + 1;
    JumpTimer = {};
    JumpDirection = RunDirection(Velocity->x);
}

void NetworkNpcController::Move() {
    Stride now = BeginStride();
    if (IsForcedMovement || IsStartInstantBoost) {
        FaceBoost(now);
    } else {
        Fall(now);
        Jump(now);
        LimitSpeed(now);
        Steer(now);
        Face(now);
    }
    CollisionFlags = Sweep(now, {now.speed, now.rise, now.velocity.z});
    FindGround();
}

Stride NetworkNpcController::BeginStride() const {
    Stride now;
    now.seconds = Runner().DeltaTime();
    now.from = Object().Position();
    // Leave out y: an NPC's jump doesn't get higher by running uphill.
    now.velocity = {Velocity->x, 0, Velocity->z};
    now.state = _npc->StateType == NpcStateType::Jump ? MovementStates::Jumping : MovementStates::Running;
    now.forward = Object().Forward().x;
    now.grounded = IsGrounded;
    now.input = InputDirection;
    now.speed = Velocity->x;
    now.rise = now.grounded ? std::max(Velocity->y, 0.f) : Velocity->y;
    return now;
}

void NetworkNpcController::FindGround() {
    const bool landed = !IsGrounded && Controller().IsGrounded();
    IsGrounded = Controller().IsGrounded();
    if (!landed) return;
    JumpedCount = 0;
    if (Velocity->x != 0 && _npc->StateType != NpcStateType::Die) _npc->StateType = NpcStateType::Run;
}

}  // namespace Orvanta
