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

// Returns the position of the runner's hand, where the wire starts.
Vector3 WireAbility::HookOrigin() const {
    return (Object().Position() + _hand).xy();
}

// ---------------------------------------------------------------------------- shooting and releasing

void WireAbility::ShootWire() {
    const bool isReady = WireState == WireStates::Ready;
    Metrics->Record(_agent->GetPlayerRef(), "wire_use", isReady ? "1" : "0");  // counts failed tries too
    if (!isReady) return;
    WireState = WireStates::ShotWire;
    ActiveWireBoost = false;
    HookStartTick = Runner().Tick();
    WireAbilityData data;
    data.HookedPosition = HookOrigin();
    NetworkedAbilityData = data;
    _agent->MovementState = MovementStates::ShootingWire;
}

// Ends the shot or the swing. `btnReleaseWire` is true if the player has released the wire.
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
    // If a wall or a skill has ended the use of the wire, the runner keeps the state that belongs to it.
    const bool hasNewState = _agent->Flippable();
    if (hasNewState) return;
    const bool isOnGround = _cc->IsGrounded || _cc->OnSlope();
    _agent->MovementState = isOnGround ? MovementStates::Running : MovementStates::Falling;
}

void WireAbility::HandleMovement() {
    if (WireState == WireStates::Ready) return;
    const bool hasOtherState = _agent->Flippable();  // such as WallSliding, in which the wire can't be used
    if (hasOtherState) return Cancel();
    if (_agent->ConditionState > ObjectConditions::Damaged || !AbilityAuthorized()) return;
    if (WireState == WireStates::ShotWire) FlyHook();
    if (WireState == WireStates::HookedWire) Swing();
}

// -------------------------------------------------------------------------------- flight of the hook

// Moves the flying hook by one tick. The hook only catches in a wire area; other ground ends the shot.
void WireAbility::FlyHook() {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 hookPosition = data.HookedPosition;
    const bool hasMissed = data.StartTick != 0;  // the hook has hit something in which it can't catch
    const bool isTooFar = Distance(HookOrigin(), hookPosition) > DataManager::GamePlay->WireLength;
    if (hasMissed || isTooFar) return Cancel();

    // The hook accelerates: in each tick it flies farther than in the one before.
    const int ticksInFlight = std::max(1, Runner().Tick() - HookStartTick);
    const float flightDistance = float(ticksInFlight) * Runner().DeltaTime() * _cc->WireShootingSpeed;
    const float radians = DataManager::GamePlay->WireShootAngle / DegreesPerRadian;
    const Vector3 direction{Facing() * std::cos(radians), std::sin(radians)};
    const CastHit hit = Raycast(hookPosition, direction, flightDistance, Layer("Ground"));
    data.HookedPosition = hookPosition + direction * (hit ? hit.Distance : flightDistance);
    if (hit) data.StartTick = Runner().Tick();  // unless the hook catches now, the next tick ends the shot
    NetworkedAbilityData = data;
    if (hit && hit.Other->Object().Tag() == "WireArea") AttachHook(hit.Other->Object());
}

// Starts the swing. A block that drops when it is touched also drops when the hook catches in it.
void WireAbility::AttachHook(GameObject& wireArea) {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 runnerPosition = Object().Position().xy();
    const Vector3 rope = runnerPosition - data.HookedPosition;
    data.Position = runnerPosition;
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

// Looks for the floor from one cell before the runner to one cell behind, along the wire. Shortens the wire
// near the floor, so that the runner swings one cell above it.
static void ShortenWireAboveFloor(
    WireAbilityData& data, Vector3 runnerPosition, Vector3 alongWire, float wireLength) {
    constexpr float searchLength = 2;
    const CastHit floor = Raycast(runnerPosition - alongWire, alongWire, searchLength, Layer("Ground"));
    const bool isFloor = floor && floor.Normal.y > 0.9f;  // not a wall or a ceiling
    if (isFloor) data.HookedDistance = wireLength - (searchLength - floor.Distance);
}

// Moves the runner by one tick along a circle around the hook. The swing ends at a maximum angle.
void WireAbility::Swing() {
    constexpr float minLength = 0.5f;  // on a shorter wire, the runner would spin
    const float seconds = Runner().DeltaTime();
    WireAbilityData data = NetworkedAbilityData;

    const float acceleration = SwingAcceleration(std::abs(data.TotalAngle));
    const float speed = std::min(data.Speed + acceleration * seconds, _cc->CurMaxSpeed());
    const float wireLength = std::max<float>(data.HookedDistance, minLength);
    const float turnedDegrees = Facing() * (speed * seconds / wireLength) * DegreesPerRadian;
    const float angle = std::fmod(data.TotalAngle + turnedDegrees, 360.f);
    // Points from the hook to the runner.
    const Vector3 alongWire{std::cos(angle / DegreesPerRadian), std::sin(angle / DegreesPerRadian)};
    const Vector3 previousPosition = data.Position;
    const Vector3 position = Vector3(data.HookedPosition) + alongWire * wireLength;

    data.Direction = (position - previousPosition).Normalized();
    data.Position = position;
    data.Speed = speed;
    data.TotalAngle = angle;
    ShortenWireAboveFloor(data, position, alongWire, wireLength);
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

// Returns the angle of the swing in degrees. It grows from 0, where the runner is behind the hook at the same
// height, over 90 below the hook, to 180 ahead of it.
float WireAbility::SwingAngle() const {
    const Vector3 rope = HookOrigin() - NetworkedAbilityData->HookedPosition;
    const float angle = AngleOf({-rope.x * Facing(), -rope.y});
    return angle < 0 ? angle + 360 : angle;
}

// --------------------------------------------------------------------------------------------- boost

bool WireAbility::ValidWireBoost() const {
    if (WireState != WireStates::HookedWire || ActiveWireBoost || _wireBoostAngle.size() != 4) return false;
    const float angle = SwingAngle();
    const bool isInFirstRange = _wireBoostAngle[0] < angle && angle < _wireBoostAngle[1];
    const bool isInSecondRange = _wireBoostAngle[2] < angle && angle < _wireBoostAngle[3];
    return isInFirstRange || isInSecondRange;
}

// Adds the hero's boost speed to the velocity, in the direction in which the runner moves.
void WireAbility::WireBoost() {
    using namespace BoostController;
    const Vector3 velocity = _cc->Velocity;
    const Vector3 boost{
        std::copysign(_wireBoostSpeed.x, velocity.x), std::copysign(_wireBoostSpeed.y, velocity.y)};
    BoostTrigger::StartBoost({.Kind = KindType::WireBoost, .Agent = *_agent, .Velocity = boost});
    ActiveWireBoost = true;
}

}  // namespace Orvanta
