#include "animation/Animator.h"
#include "core/Clock.h"
#include "data/constants/GamePlayConsts.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Sounds.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkRunner.h"
#include "show/Line.h"
#include "show/Visual.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

// Shows the wire and plays its sounds on all peers. Everything here follows from the replicated state.

namespace Orvanta {

void WireAbility::Spawned() {
    _wire->Get<Line>()->Tint = HasInputAuthority() ? _ownRope : _ropeOfOthers;
    HideWire();
}

void WireAbility::Despawned() {
    HideWire();
}

void WireAbility::HideWire() {
    _wireRopeSpring.Reset();
    _wire->SetActive(false);
    _wireHook->SetActive(false);
}

void WireAbility::OnDataChanged(WireAbilityData previous, WireAbilityData current) {
    const bool hasHit = current.StartTick && !previous.StartTick;
    if (hasHit) ShowEffect("vp_vfx_wire_hit", current.HookedPosition);
}

// Shows the wire, with its hook pointing in the direction of the shot.
void WireAbility::ShowHook() {
    constexpr float modelAngle = 90;  // the hook's model points up
    const float angle = (DataManager::GamePlay->WireShootAngle - modelAngle) * Facing();
    _wireHook->SetPose(NetworkedAbilityData->HookedPosition, Quaternion::FromEuler({0, 0, angle}));
    _wireHook->SetActive(true);
    _wire->SetActive(true);
}

void WireAbility::OnWireStateChanged(WireStates previous, WireStates current) {
    if (current == WireStates::Ready) return HideWire();
    if (previous == WireStates::Ready) ShowHook();
    const bool isFlying = current == WireStates::ShotWire;
    const SoundName sound = isFlying ? SoundName::WireShot : SoundName::WireHook;
    Sounds->Play(sound, _agent->Object(), SameClipPlayType::Skip);
    _wireHook->Get<Visual>()->Set("closed", isFlying ? 0.f : 1.f);
    if (!isFlying) _wireRopeSpring.Active();
}

// Called when ActiveWireBoost has changed. Shows the boost that has begun.
void WireAbility::OnActiveWireBoost() {
    const bool hasBegun = ActiveWireBoost;
    if (!hasBegun) return;
    const Vector3 position = _agent->EffectTransform().Position();
    ShowEffect("VP_vfx_wire_boost", position);
    Sounds->Play(SoundName::Boost, _agent->Object(), SameClipPlayType::StopAndPlay);
    if (!_agent->IsLocal()) return;
    constexpr Color green{0, 1, 0};
    constexpr float seconds = 1;
    const Vector3 aheadOfRunner = position + Vector3{2 * Facing(), 0};
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, aheadOfRunner,
        LocalizationManager::Get("wire_boost"), green, seconds);
}

void WireAbility::OnLateUpdate() {
    if (!IsSpawned() || !_wire->ActiveSelf()) return;
    MoveHook();
    if (WireState == WireStates::HookedWire) TurnModelOnRope();
    const Vector3 hand = Actor().Model()->ToWorld(_hand);
    _wireRopeSpring.Update(Time().Delta(), hand.xy(), _wireHook->Position(), _wire->Get<Line>()->Points);
}

// Moves the hook's model to the hook. This peer gets the positions of other runners' hooks from the
// authority. Until the next position arrives, the model flies on for up to one tick, at the speed with which
// the hook started.
void WireAbility::MoveHook() {
    Vector3 hookPosition = NetworkedAbilityData->HookedPosition;
    const bool isComputedHere = HasStateAuthority() || HasInputAuthority();
    if (WireState == WireStates::ShotWire && !isComputedHere) {
        const float secondsSinceTick = Runner().RemoteMoment().Fraction * NetworkRunner::TickSeconds;
        const Vector3 direction = (hookPosition - HookOrigin()).Normalized();
        hookPosition += direction * (secondsSinceTick * _cc->WireShootingSpeed);
    }
    _wireHook->SetPosition(hookPosition);
}

// Turns the runner's model so that it hangs on the rope.
void WireAbility::TurnModelOnRope() const {
    const Vector3 rope = (NetworkedAbilityData->HookedPosition - HookOrigin()).Normalized();
    const float angleFromUp = std::acos(std::clamp(rope.y, -1.f, 1.f)) * (180 / std::numbers::pi_v<float>);
    const bool isAhead = rope.x * Facing() > 0;
    GetAnimator()->Set("WireActionNormalAngle", (isAhead ? 360 - angleFromUp : angleFromUp) / 360);
}

}  // namespace Orvanta
