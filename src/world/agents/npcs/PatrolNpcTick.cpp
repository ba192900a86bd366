#include "agents/npcs/PatrolNpc.h"
#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "core/Random.h"
#include "data/npcs/NpcData.h"
#include "effects/items/ItemEvents.h"
#include "match/camera/HalfViewSize.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/movement/NetworkNpcController.h"

// This code only runs on the authority. The other peers show the replicated position and StateType.

namespace Orvanta {

NetworkNpcController& PatrolNpc::Mover() const {
    return static_cast<NetworkNpcController&>(NetworkCC());
}

bool PatrolNpc::Flies() const {
    return _row->RunState == Fly;
}

void PatrolNpc::Tick() {
    const bool isRunning = OV::CurrentPhase() == GamePhase::Running;
    if (!HasStateAuthority() || !_row || !isRunning || StateType == Die || !StaysAwake()) return;
    BeginState();
    Proceed();

    const bool movable = TickStatusEffects();
    const bool stands = !movable || StateType == Damage || StateType == Attack;
    Mover().InputDirection = stands ? Vector2{} : Vector2{_way, 0};
    if (Flies()) Mover().Velocity = {Mover().Velocity->x, (_startPosition.y - Object().Position().y) * 2};
    Mover().Run();
}

bool PatrolNpc::StaysAwake() {
    const bool isSeen = IsSeenByRunners(Object().Position(), _row->HitBoxSize.xy());
    if (!isSeen) StateType = NotInCameraFov;
    if (isSeen && (StateType == NotInCameraFov || StateType == Idle)) StateType = Run;
    ActiveAnimator = isSeen;
    return isSeen;
}

static TickTimer Wait(bool does, float least, float most) {
    return does && least > 0 ? TickTimer::FromSeconds(RulesRandom().Float(least, most)) : TickTimer{};
}

void PatrolNpc::BeginState() {
    const NpcStateType is = StateType;
    if (std::exchange(_was, is) == is) return;
    const auto does = [this](NpcAIType what) { return (int(_placement.AIType) & int(what)) != 0; };
    if (is == Run) {
        _nextJump = Wait(does(NpcAIType::EnableJump) && !Flies(), _row->MinJumpTime, _row->MaxJumpTime);
        _nextAttack = Wait(does(NpcAIType::EnableAttack), _row->MinAttackTime, _row->MaxAttackTime);
    } else {
        _pause = TickTimer::FromSeconds(1);
    }
}

void PatrolNpc::Proceed() {
    switch (StateType) {
        case Run:
            if (_nextJump.Expired()) return Mover().ForceJump();
            if (_nextAttack.Expired()) StateType = Attack;
            return Patrol();
        case Jump:
            // NetworkNpcController only does this if the creature has landed with horizontal speed.
            if (Mover().IsGrounded) StateType = Run;
            return;
        case Attack:
            if (!_pause.Expired()) return;
            ItemObjectEvent::Trigger(_row->AttackItemId, NpcLevel, GetPlayerRef(), Object());
            StateType = Run;
            return;
        case Damage:
            if (_pause.Expired()) StateType = Run;
            return;
        default:
            return;
    }
}

// ---------------------------------------------------------------------------------------------------- patrol

void PatrolNpc::Patrol() {
    if (IsAtLedge()) {
        _way = -_way;
    } else if (_nextTurn.ExpiredOrNotRunning() && IsAtWall()) {
        _way = -_way;
        _nextTurn = TickTimer::FromSeconds(0.5f);
    }
}

bool PatrolNpc::IsAtLedge() const {
    constexpr float deepest = 1.5f;  // cells; the creature turns around at deeper drops
    if (!_placement.FallDetection || Flies() || !Mover().IsGrounded) return false;
    const float ahead = _row->CapsuleColliderRadius + std::abs(Mover().Velocity->x) * Runner().DeltaTime();
    return !Raycast(Object().Position() + Vector3{_way * ahead, 0.1f}, {0, -1}, deepest, "Ground");
}

// Returns true at a wall or another creature, but not at a block that the creature can push.
bool PatrolNpc::IsAtWall() const {
    const float radius = _row->CapsuleColliderRadius;
    const Vector3 way{_way, 0}, feet = Object().Position();
    if (Mover().CollisionFlags & CollisionFlags::Sides) {
        const CastHit hit = Raycast(feet + Vector3{0, 0.5f}, way, radius + 0.5f, {"Ground", "Npc"});
        return !hit || hit.Other->Object().Tag() != "PushingBlock";
    }
    return bool(Raycast(feet + Vector3{0, 0.25f}, way, radius + 1, "Npc"));
}

}  // namespace Orvanta
