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

// The behaviour of creatures that patrol. It is computed only on the authority. The other peers show the
// replicated position and StateType.

namespace Orvanta {

NetworkNpcController& PatrolNpc::Mover() const {
    return static_cast<NetworkNpcController&>(NetworkCC());
}

bool PatrolNpc::Flies() const {
    return _row->RunState == Fly;
}

bool PatrolNpc::HasAbility(NpcAIType ability) const {
    return (int(_placement.AIType) & int(ability)) != 0;
}

void PatrolNpc::Tick() {
    const bool isRunning = OV::CurrentPhase() == GamePhase::Running;
    if (!HasStateAuthority() || !_row || !isRunning || StateType == Die) return;
    const bool isAwake = WakeOrSleep();
    if (!isAwake) return;

    if (StateType != _previousState) OnStateBegan();
    _previousState = StateType;
    ContinueState();

    const bool canMove = TickStatusEffects();  // false if an effect blocks the creature's actions
    const bool standsStill = !canMove || StateType == Damage || StateType == Attack;
    Mover().InputDirection = standsStill ? Vector2{} : Vector2{_direction, 0};
    if (Flies()) {
        // A creature that flies returns to the height at which it started.
        constexpr float returnSpeed = 2;  // cells per second for each cell of distance
        const float missingHeight = _startPosition.y - Object().Position().y;
        Mover().Velocity = {Mover().Velocity->x, missingHeight * returnSpeed};
    }
    Mover().Run();
}

// Lets the creature sleep while no runner can see it. Returns true if the creature is awake.
bool PatrolNpc::WakeOrSleep() {
    const bool isSeen = IsSeenByRunners(Object().Position(), _row->HitBoxSize.xy());
    if (!isSeen) StateType = NotInCameraFov;
    if (isSeen && (StateType == NotInCameraFov || StateType == Idle)) StateType = Run;
    ActiveAnimator = isSeen;
    return isSeen;
}

static constexpr TickTimer never;  // a timer that isn't running, so it doesn't expire

// Returns a timer that expires after a random time, or never if `minSeconds` is 0.
static TickTimer RandomTimer(float minSeconds, float maxSeconds) {
    if (minSeconds <= 0) return never;
    return TickTimer::FromSeconds(RulesRandom().Float(minSeconds, maxSeconds));
}

void PatrolNpc::OnStateBegan() {
    constexpr float secondsOfStandingStill = 1;  // before an attack, and after damage
    if (StateType == Attack || StateType == Damage)
        _standStillTimer = TickTimer::FromSeconds(secondsOfStandingStill);
    if (StateType != Run) return;
    const bool canJump = HasAbility(NpcAIType::EnableJump) && !Flies();
    const bool canAttack = HasAbility(NpcAIType::EnableAttack);
    _jumpTimer = canJump ? RandomTimer(_row->MinJumpTime, _row->MaxJumpTime) : never;
    _attackTimer = canAttack ? RandomTimer(_row->MinAttackTime, _row->MaxAttackTime) : never;
}

void PatrolNpc::ContinueState() {
    switch (StateType) {
        case Run:
            if (_jumpTimer.Expired()) return Mover().ForceJump();  // sets StateType to Jump
            TurnAtObstacles();
            if (_attackTimer.Expired()) StateType = Attack;
            return;
        case Jump:
            // End the jump here, because NetworkNpcController doesn't end it if the creature lands without
            // horizontal speed.
            if (Mover().IsGrounded) StateType = Run;
            return;
        case Attack:  // The creature stands still for a moment, and then attacks by using an item.
            if (!_standStillTimer.Expired()) return;
            ItemObjectEvent::Trigger(_row->AttackItemId, NpcLevel, GetPlayerRef(), Object());
            StateType = Run;
            return;
        case Damage:
            if (_standStillTimer.Expired()) StateType = Run;
            return;
        default:
            return;
    }
}

// ---------------------------------------------------------------------------------------------------- patrol

// Turns the creature around at ledges, walls and other creatures.
void PatrolNpc::TurnAtObstacles() {
    constexpr float secondsBetweenTurns = 0.5f;  // except at ledges, where the creature turns at once
    if (IsAtLedge()) {
        _direction = -_direction;
    } else if (_turnTimer.ExpiredOrNotRunning() && IsBlocked()) {
        _direction = -_direction;
        _turnTimer = TickTimer::FromSeconds(secondsBetweenTurns);
    }
}

bool PatrolNpc::IsAtLedge() const {
    constexpr float maxDrop = 1.5f;  // cells; the creature turns around at deeper drops
    if (!_placement.FallDetection || Flies() || !Mover().IsGrounded) return false;
    const float distanceAhead =
        _row->CapsuleColliderRadius + std::abs(Mover().Velocity->x) * Runner().DeltaTime();
    const Vector3 start = Object().Position() + Vector3{_direction * distanceAhead, 0.1f};
    const bool hasGroundAhead = bool(Raycast(start, {0, -1}, maxDrop, "Ground"));
    return !hasGroundAhead;
}

// Returns true at a wall or another creature, but not at a block that the creature can push.
bool PatrolNpc::IsBlocked() const {
    constexpr float touchRange = 0.5f, sightRange = 1;  // cells in front of the creature's body
    constexpr float heightOfTouchRay = 0.5f, heightOfSightRay = 0.25f;  // cells above the creature's feet
    const auto findAhead = [this](float range, float heightOfRay, LayerMask layers) {
        const Vector3 start = Object().Position() + Vector3{0, heightOfRay};
        return Raycast(start, {_direction, 0}, _row->CapsuleColliderRadius + range, layers);
    };
    const bool touchesObstacle = Mover().CollisionFlags & CollisionFlags::Sides;
    // Another creature blocks the way even before the two touch each other.
    if (!touchesObstacle) return bool(findAhead(sightRange, heightOfSightRay, "Npc"));
    const CastHit obstacle = findAhead(touchRange, heightOfTouchRay, {"Ground", "Npc"});
    const bool isPushable = obstacle && obstacle.Other->Object().Tag() == "PushingBlock";
    return !isPushable;
}

}  // namespace Orvanta
