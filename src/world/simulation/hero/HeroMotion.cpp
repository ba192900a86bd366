#include "animation/Animator.h"
#include "core/Clock.h"
#include "data/buffs/BuffType.h"
#include "interfaces/Metrics.h"
#include "interfaces/Sounds.h"
#include "network/NetworkAnimator.h"
#include "network/NetworkRunner.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"
#include "tasks/Waits.h"

namespace Orvanta {

bool OVHeroController::IsJumping() const {
    return MovementState == Jumping || MovementState == WallJumping;
}

bool OVHeroController::UsesWire() const {
    return MovementState == HookingWire || MovementState == ShootingWire;
}

// ----------------------------------------------------------------------------------------- commands

// Starts a jump. If the runner uses the wire, this only releases the wire. Returns false if no jump starts.
bool OVHeroController::UseJump() {
    if (UsesWire()) {
        ReleaseWire();
        return false;
    }
    const bool isSecondJump = _cc->JumpedCount >= 1;
    if (isSecondJump && HasNetworkBuff(BuffType::Shackle)) return false;
    const bool isInBoost = _cc->IsStartInstantBoost;
    const bool hasJumped = !isInBoost && _cc->BeginJump();
    if (!hasJumped) return false;
    if (MovementState == WallSliding) {
        MovementState = WallJumping;
        _cc->Fields.AutoRunDirection = -_cc->WallDirection->xy();  // away from the wall
    } else {
        MovementState = Jumping;
    }
    return true;
}

void OVHeroController::ShootWire() {
    if (MovementState != WallSliding) _wireAbility->ShootWire();
}

void OVHeroController::CancelWire(bool releaseWire) {
    _wireAbility->Cancel(releaseWire);
}

void OVHeroController::ForceJump() {
    _cc->ForceJump();
}

// ----------------------------------------------------------------------------- animation and sound

void OVHeroController::SetTrigger(AnimatorKey trigger) {
    if (HasStateAuthority()) return _nma->SetTrigger(trigger);  // replicated to all peers
    // When a client repeats past ticks to correct its prediction, it has already shown their animations.
    if (HasInputAuthority() && !Runner().IsRerunningTicks()) _animator->SetTrigger(trigger);
}

void OVHeroController::OnConditionStateChanged() {
    if (ConditionState != ObjectConditions::Damaged) return;
    SetTrigger("Damage");
    DelayChangeCondition(ObjectConditions::Normal);
}

// Changes the runner's condition after one tick.
Routine OVHeroController::DelayChangeCondition(ObjectConditions condition) {
    constexpr double tickSeconds = 1. / NetworkRunner::TicksPerSecond;
    co_await Delay(tickSeconds);
    if (IsValid()) ConditionState = condition;
}

static bool IsAirborne(MovementStates state) {
    using enum MovementStates;
    return state == Falling || state == Jumping || state == JumpingEnd || state == WallJumping ||
           state == DoubleJumping;
}

void OVHeroController::OnMovementStateChanged(MovementStates previous, MovementStates current) {
    BoostTrigger::OnMovementStateChanged(*this);
    PlayLandingSound(previous, current);
    ShowNewMovement(previous, current);
    SetBool("Alive", ConditionState != ObjectConditions::Dead);
    SetBool("Parry", current == Parrying);
    const bool isRunningDownSlope = _cc->IsRamp;
    if (!isRunningDownSlope) SetBool("Idle", current == Idle);
    SetBool("Running", current == Running);
    SetBool("WallDown", current == WallSliding);
    SetBool("HookedWire", current == HookingWire);
}

// Plays the sound of a landing if the runner lands after a long fall or jump.
void OVHeroController::PlayLandingSound(MovementStates previous, MovementStates current) {
    constexpr double minSecondsInAir = 0.35;  // slopes cause many shorter falls
    if (!IsAirborne(previous)) _inAirSince = Time().Now();
    if (current == Running && Time().Now() - _inAirSince > minSecondsInAir)
        Sounds->Play(SoundName::Land, Object(), SameClipPlayType::Skip);
}

// Plays the animation and the sound for a new movement state, and counts the movement for the statistics.
void OVHeroController::ShowNewMovement(MovementStates previous, MovementStates current) {
    switch (current) {
        case Idle:
            SetTrigger("Idle");
            break;
        case Falling:
            if (previous == WallSliding) SetTrigger("Falling");
            break;
        case Jumping:
            // JumpedCount is still 0 if a runner who fell onto a creature bounces off it. Such a bounce isn't
            // shown as a jump.
            if (_cc->JumpedCount > 0) ShowJump(previous);
            break;
        case WallJumping:
            Metrics->Count(GetPlayerRef(), "wall_jump_use");
            SetTrigger("Jump");
            Sounds->Play(SoundName::Jump, Object(), SameClipPlayType::Skip);
            break;
        case Skill:
            _animator->Play("Skill1");
            break;
        case ShootingWire:
            _animator->ResetTrigger("Turn");
            SetTrigger("ShootWire");
            break;
        case Groggy:
            SetTrigger("Groggy");
            break;
        case Parrying: {
            const bool countsAsSlide = _cc->BeginSlide();  // on the ground and fast enough
            if (countsAsSlide) Metrics->Count(GetPlayerRef(), "slide_use");
            ShowParry();
            break;
        }
        default:
            break;
    }
}

void OVHeroController::ShowJump(MovementStates previous) {
    const bool isFirstJump = _cc->JumpedCount == 1;
    Metrics->Count(GetPlayerRef(), previous == HookingWire ? "wire_jump_use" : "jump_use");
    SetTrigger(isFirstJump ? "Jump" : "DoubleJump");
    Sounds->Play(isFirstJump ? SoundName::Jump : SoundName::DoubleJump, Object(), SameClipPlayType::Skip);
}

}  // namespace Orvanta
