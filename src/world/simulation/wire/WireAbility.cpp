#include "simulation/wire/WireAbility.h"

#include <algorithm>

#include "collision/Queries.h"
#include "core/Angle.h"
#include "data/constants/GamePlayConsts.h"
#include "data/heroes/HeroLevelData.h"
#include "interfaces/Metrics.h"
#include "level/objects/moving/TouchDropBlock.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(WireAbility)

static constexpr float DegreesPerRadian = 57.29578f;

void WireAbility::OnCreated() {
    Ability::OnCreated();
    _agent = Object().GetInParents<OVHeroController>();
    _cc = Object().GetInParents<OVNetworkCharacterController>();
}

void WireAbility::InitData() {
    const HeroLevelData* hero = DataManager::GetHeroLevelData(_agent->DataID, _agent->Level);
    if (!hero) return;
    _wireBoostAngle = hero->WireBoostAngle;
    _wireBoostSpeed = hero->WireBoostSpeed;
    _wireAccelerationAngle = hero->WireAccelerationAngle;
    _wireDecelerationSpeed = hero->WireDecelerationSpeed;
}

float WireAbility::Facing() const {
    return Object().Forward().x >= 0 ? 1.f : -1.f;
}

Vector3 WireAbility::HookOrigin() const {
    return (Object().Position() + _hand).xy();
}

// ---------------------------------------------------------------------------- shooting and releasing

void WireAbility::ShootWire() {
    const bool isReady = WireState == WireStates::Ready;
    Metrics->Record(_agent->GetPlayerRef(), "wire_use", isReady ? "1" : "0");
    if (!isReady) return;
    WireState = WireStates::ShotWire;
    ActiveWireBoost = false;
    HookStartTick = Runner().Tick();
    WireAbilityData data;
    data.HookedPosition = HookOrigin();
    NetworkedAbilityData = data;
    _agent->MovementState = MovementStates::ShootingWire;
}

void WireAbility::Cancel(bool btnReleaseWire) {
    if (WireState == WireStates::Ready) return;
    if (WireState == WireStates::HookedWire) {
        if (btnReleaseWire && ValidWireBoost()) WireBoost();
        _cc->IsForcedMovement = false;
        _cc->Fields.AutoRunDirection = {_cc->Velocity->x >= 0 ? 1.f : -1.f, 0};
        _cc->JumpedCount = 1;  // one more jump is possible in the air
    }
    WireState = WireStates::Ready;
    NetworkedAbilityData = {};
    // Keep other states: a wall or a skill may have ended the wire.
    if (!_agent->Flippable())
        _agent->MovementState =
            _cc->IsGrounded || _cc->OnSlope() ? MovementStates::Running : MovementStates::Falling;
}

void WireAbility::HandleMovement() {
    if (WireState == WireStates::Ready) return;
    if (_agent->Flippable()) return Cancel();
    if (_agent->ConditionState > ObjectConditions::Damaged || !AbilityAuthorized()) return;
    if (WireState == WireStates::ShotWire) FlyHook();
    if (WireState == WireStates::HookedWire) Swing();
}

// -------------------------------------------------------------------------------- flight of the hook

void WireAbility::FlyHook() {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 hook = data.HookedPosition;
    const bool hasMissed = data.StartTick != 0;  // the hook hit something in the last tick, but didn't catch
    if (hasMissed || Distance(HookOrigin(), hook) > DataManager::GamePlay->WireLength) return Cancel();

    // The hook accelerates: each step is longer than the one before.
    const int ticks = std::max(1, Runner().Tick() - HookStartTick);
    const float step = float(ticks) * Runner().DeltaTime() * _cc->WireShootingSpeed;
    const float angle = DataManager::GamePlay->WireShootAngle / DegreesPerRadian;
    const Vector3 direction{Facing() * std::cos(angle), std::sin(angle)};
    const CastHit hit = Raycast(hook, direction, step, Layer("Ground"));
    data.HookedPosition = hook + direction * (hit ? hit.Distance : step);
    if (hit) data.StartTick = Runner().Tick();
    NetworkedAbilityData = data;
    if (hit && hit.Other->Object().Tag() == "WireArea") AttachHook(hit.Other->Object());
}

void WireAbility::AttachHook(GameObject& wireArea) {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 runner = Object().Position().xy(), rope = runner - data.HookedPosition;
    data.Position = runner;
    data.HookedDistance = rope.Length();
    data.TotalAngle = AngleOf(rope.xy());
    data.Speed = std::max(_cc->Velocity->Length(), _cc->WireStartMovingSpeed);
    NetworkedAbilityData = data;
    WireState = WireStates::HookedWire;
    _cc->IsForcedMovement = true;
    _agent->MovementState = MovementStates::HookingWire;
    if (!HasStateAuthority()) return;
    if (auto* block = wireArea.GetInParents<TouchDropBlock>()) block->StartDrop();
}

// --------------------------------------------------------------------------------------------- swing

void WireAbility::Swing() {
    constexpr float minLength = 0.5f;  // on a shorter wire, the runner would spin
    const float seconds = Runner().DeltaTime();
    WireAbilityData data = NetworkedAbilityData;

    const float acceleration = SwingAcceleration(std::abs(data.TotalAngle));
    const float speed = std::min(data.Speed + acceleration * seconds, _cc->CurMaxSpeed());
    const float length = std::max<float>(data.HookedDistance, minLength);
    const float turn = Facing() * (speed * seconds / length) * DegreesPerRadian;
    const float angle = std::fmod(data.TotalAngle + turn, 360.f);
    const Vector3 alongWire{std::cos(angle / DegreesPerRadian), std::sin(angle / DegreesPerRadian)};
    const Vector3 hook = data.HookedPosition, previous = data.Position;
    const Vector3 current = hook + alongWire * length;

    data.Direction = (current - previous).Normalized();
    data.Position = current;
    data.Speed = speed;
    data.TotalAngle = angle;
    // Shorten the wire near the floor, so that the runner swings one cell above it.
    const CastHit floor = Raycast(current - alongWire, alongWire, 2, Layer("Ground"));
    if (floor && floor.Normal.y > 0.9f) data.HookedDistance = length - (2 - floor.Distance);
    NetworkedAbilityData = data;

    if (SwingAngle() < DataManager::GamePlay->WireMaximumAngle)
        _cc->Velocity = Vector3(data.Direction) * data.Speed;
    else
        Cancel();
}

// The hero's table defines a range of angles in which the swing accelerates differently.
float WireAbility::SwingAcceleration(float angle) const {
    const bool isInRange = _wireAccelerationAngle.size() == 2 && angle >= _wireAccelerationAngle[0] &&
                           angle < _wireAccelerationAngle[1];
    return isInRange ? _wireDecelerationSpeed : _cc->WireMovingAccel;
}

// Returns the angle of the swing in degrees: 0 if the runner is level with the hook and behind it, 90 below
// the hook, 180 level with the hook and ahead of it.
float WireAbility::SwingAngle() const {
    const Vector3 rope = HookOrigin() - NetworkedAbilityData->HookedPosition;
    const float angle = AngleOf({-rope.x * Facing(), -rope.y});
    return angle < 0 ? angle + 360 : angle;
}

// --------------------------------------------------------------------------------------------- boost

bool WireAbility::ValidWireBoost() const {
    if (WireState != WireStates::HookedWire || ActiveWireBoost || _wireBoostAngle.size() != 4) return false;
    const float angle = SwingAngle();
    return (_wireBoostAngle[0] < angle && angle < _wireBoostAngle[1]) ||
           (_wireBoostAngle[2] < angle && angle < _wireBoostAngle[3]);
}

void WireAbility::WireBoost() {
    using namespace BoostController;
    const Vector3 velocity = _cc->Velocity;
    const Vector3 boost{
        std::copysign(_wireBoostSpeed.x, velocity.x), std::copysign(_wireBoostSpeed.y, velocity.y)};
    BoostTrigger::StartBoost({KindType::WireBoost, *_agent, boost});
    ActiveWireBoost = true;
}

}  // namespace Orvanta
