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

bool OVHeroController::Flippable() const {
    return MovementState != HookingWire && MovementState != ShootingWire;
}

// ----------------------------------------------------------------------------------------- commands

bool OVHeroController::UseJump() {
    if (!Flippable()) {
        CancelWire(true);
        return false;
    }
    const bool isHeldBack = _cc->JumpedCount >= 1 && HasNetworkBuff(BuffType::Shackle);
    if (isHeldBack || _cc->IsStartInstantBoost || !_cc->BeginJump()) return false;
    if (MovementState == WallSliding) {
        MovementState = WallJumping;
        _cc->Fields.AutoRunDirection = -_cc->WallDirection->xy();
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
    if (HasStateAuthority())
        _nma->SetTrigger(trigger);
    else if (HasInputAuthority() && Runner().IsForward())
        _animator->SetTrigger(trigger);
}

void OVHeroController::OnConditionStateChanged() {
    if (ConditionState != ObjectConditions::Damaged) return;
    SetTrigger("Damage");
    DelayChangeCondition(ObjectConditions::Normal);
}

Routine OVHeroController::DelayChangeCondition(ObjectConditions condition) {
    co_await Delay(1. / NetworkRunner::TicksPerSecond);
    if (IsValid()) ConditionState = condition;
}

static bool IsAirborne(MovementStates state) {
    using enum MovementStates;
    return state == Falling || state == Jumping || state == JumpingEnd || state == WallJumping ||
           state == DoubleJumping;
}

void OVHeroController::OnMovementStateChanged(MovementStates before, MovementStates now) {
    BoostTrigger::OnMovementStateChanged(*this);
    const auto play = [this](SoundName sound) { Sounds->Play(sound, Object(), SameClipPlayType::Skip); };
    // Shorter falls, as on slopes, make no landing sound. In seconds.
    constexpr double heardFall = 0.35;
    if (!IsAirborne(before)) _inAirSince = Time().Now();
    if (now == Running && Time().Now() - _inAirSince > heardFall) play(SoundName::Land);
    switch (now) {
        case Idle:
            SetTrigger("Idle");
            break;
        case Falling:
            if (before == WallSliding) SetTrigger("Falling");
            break;
        case Jumping:
            if (_cc->JumpedCount == 0) break;
            Metrics->Count(GetPlayerRef(), before == HookingWire ? "wire_jump_use" : "jump_use");
            SetTrigger(_cc->JumpedCount == 1 ? "Jump" : "DoubleJump");
            play(_cc->JumpedCount == 1 ? SoundName::Jump : SoundName::DoubleJump);
            break;
        case WallJumping:
            Metrics->Count(GetPlayerRef(), "wall_jump_use");
            SetTrigger("Jump");
            play(SoundName::Jump);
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
        case Parrying:
            if (_cc->BeginSlide()) Metrics->Count(GetPlayerRef(), "slide_use");
            ShowParry(false);
            break;
        default:
            break;
    }
    SetBool("Alive", ConditionState != ObjectConditions::Dead);
    SetBool("Parry", now == Parrying);
    if (!_cc->IsRamp) SetBool("Idle", now == Idle);
    SetBool("Running", now == Running);
    SetBool("WallDown", now == WallSliding);
    SetBool("HookedWire", now == HookingWire);
}

}  // namespace Orvanta
