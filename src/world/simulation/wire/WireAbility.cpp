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

// Returns a direction by its angle in degrees: 0 points right, 90 up.
static Vector3 DirectionAt(float degrees) {
    const float radians = degrees / DegreesPerRadian;
    return {std::cos(radians), std::sin(radians)};
}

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
    data.HookedPosition = HookOrigin();  // the hook starts in the runner's hand
    NetworkedAbilityData = data;
    _agent->MovementState = MovementStates::ShootingWire;
}

// Ends the shot or the swing.
void WireAbility::Cancel(bool isReleasedByPlayer) {
    if (WireState == WireStates::Ready) return;
    if (WireState == WireStates::HookedWire) {
        if (isReleasedByPlayer && ValidWireBoost()) WireBoost();
        _cc->IsForcedMovement = false;
        _cc->Fields.AutoRunDirection = {_cc->Velocity->x >= 0 ? 1.f : -1.f, 0};
        _cc->JumpedCount = 1;  // one more jump is possible in the air
    }
    WireState = WireStates::Ready;
    NetworkedAbilityData = {};
    // If something else, such as a skill, has already changed the movement state, the runner keeps the new
    // state.
    if (!_agent->UsesWire()) return;
    const bool isOnGround = _cc->IsGrounded || _cc->OnSlope();
    _agent->MovementState = isOnGround ? MovementStates::Running : MovementStates::Falling;
}

void WireAbility::HandleMovement() {
    if (WireState == WireStates::Ready) return;
    if (!_agent->UsesWire()) return Cancel();  // the runner slides along a wall, for example
    if (_agent->ConditionState > ObjectConditions::Damaged || !AbilityAuthorized()) return;
    if (WireState == WireStates::ShotWire) FlyHook();
    if (WireState == WireStates::HookedWire) Swing();
}

// -------------------------------------------------------------------------------- flight of the hook

// Moves the flying hook by one tick. The hook only catches in wire areas. If it hits other ground, the next
// tick ends the shot.
void WireAbility::FlyHook() {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 hookPosition = data.HookedPosition;
    const bool hasHitWithoutCatching = data.StartTick != 0;  // after a catch, FlyHook isn't called any more
    const bool isTooFar = Distance(HookOrigin(), hookPosition) > DataManager::GamePlay->WireLength;
    if (hasHitWithoutCatching || isTooFar) return Cancel();

    // The hook accelerates: in each tick it flies farther than in the one before.
    const int ticksInFlight = std::max(1, Runner().Tick() - HookStartTick);
    const float distanceInThisTick = float(ticksInFlight) * Runner().DeltaTime() * _cc->WireShootingSpeed;
    Vector3 direction = DirectionAt(DataManager::GamePlay->WireShootAngle);
    direction.x *= Facing();
    const CastHit hit = Raycast(hookPosition, direction, distanceInThisTick, Layer("Ground"));
    data.HookedPosition = hookPosition + direction * (hit ? hit.Distance : distanceInThisTick);
    if (hit) data.StartTick = Runner().Tick();
    NetworkedAbilityData = data;
    const bool catches = hit && hit.Other->Object().Tag() == "WireArea";
    if (catches) AttachHook(hit.Other->Object());
}

// Starts the swing. A block that drops when it is touched also drops when the hook catches in it.
void WireAbility::AttachHook(GameObject& wireArea) {
    WireAbilityData data = NetworkedAbilityData;
    const Vector3 runnerPosition = Object().Position().xy();
    const Vector3 rope = runnerPosition - data.HookedPosition;
    data.Position = runnerPosition;
    data.HookedDistance = rope.Length();   // the length of the wire
    data.TotalAngle = AngleOf(rope.xy());  // the angle of the wire
    data.Speed = std::max(_cc->Velocity->Length(), _cc->WireStartMovingSpeed);
    NetworkedAbilityData = data;
    WireState = WireStates::HookedWire;
    _cc->IsForcedMovement = true;
    _agent->MovementState = MovementStates::HookingWire;
    if (!HasStateAuthority()) return;
    if (auto* block = wireArea.GetInParents<TouchDropBlock>()) block->StartDrop();
}

// --------------------------------------------------------------------------------------------- swing

// Returns the new length of the wire. Near the floor, the wire becomes shorter, so that the runner swings one
// cell above the floor.
static float ShortenNearFloor(float wireLength, Vector3 runnerPosition, Vector3 awayFromHook) {
    // Search along the wire, from one cell nearer to the hook to one cell beyond the runner.
    constexpr float searchLength = 2;
    const CastHit floor = Raycast(runnerPosition - awayFromHook, awayFromHook, searchLength, Layer("Ground"));
    const bool isFloor = floor && floor.Normal.y > 0.9f;  // not a wall or a ceiling
    return isFloor ? wireLength - (searchLength - floor.Distance) : wireLength;
}

// Moves the runner by one tick along a circle around the hook. The swing ends at a maximum angle.
void WireAbility::Swing() {
    const bool hasReachedMaximum = SwungAngle() >= DataManager::GamePlay->WireMaximumAngle;
    if (hasReachedMaximum) return Cancel();
    WireAbilityData data = NetworkedAbilityData;
    constexpr float minLength = 0.5f;  // on a shorter wire, the runner would spin
    const float wireLength = std::max<float>(data.HookedDistance, minLength);
    const float speed = NextSwingSpeed();
    const float turnedDegrees = Facing() * (speed * Runner().DeltaTime() / wireLength) * DegreesPerRadian;
    const float previousWireAngle = data.TotalAngle;
    const float wireAngle = std::fmod(previousWireAngle + turnedDegrees, 360.f);
    const Vector3 awayFromHook = DirectionAt(wireAngle);
    const Vector3 position = data.HookedPosition + awayFromHook * wireLength;

    data.Direction = (position - data.Position).Normalized();
    data.Position = position;
    data.Speed = speed;
    data.TotalAngle = wireAngle;
    data.HookedDistance = ShortenNearFloor(wireLength, position, awayFromHook);  // for the next tick
    NetworkedAbilityData = data;
    _cc->Velocity = Vector3(data.Direction) * data.Speed;  // the movement step then moves the runner
}

// Returns the speed of the swinging runner after this tick. The hero's table defines a range of wire angles
// in which _wireDecelerationSpeed is used instead of the normal acceleration.
float WireAbility::NextSwingSpeed() const {
    const WireAbilityData data = NetworkedAbilityData;
    const float angle = std::abs(data.TotalAngle);
    const bool isInRange = _wireAccelerationAngle.size() == 2 && angle >= _wireAccelerationAngle[0] &&
                           angle < _wireAccelerationAngle[1];
    const float acceleration = isInRange ? _wireDecelerationSpeed : _cc->WireMovingAccel;
    return std::min(data.Speed + acceleration * Runner().DeltaTime(), _cc->CurMaxSpeed());
}

// Returns how far the runner has swung, in degrees: 0 is behind the hook and at the same height, 90 below the
// hook, and 180 ahead of the hook.
float WireAbility::SwungAngle() const {
    const Vector3 rope = HookOrigin() - NetworkedAbilityData->HookedPosition;
    const float angle = AngleOf({-rope.x * Facing(), -rope.y});
    return angle < 0 ? angle + 360 : angle;
}

// --------------------------------------------------------------------------------------------- boost

bool WireAbility::ValidWireBoost() const {
    if (WireState != WireStates::HookedWire || ActiveWireBoost || _wireBoostAngle.size() != 4) return false;
    const float angle = SwungAngle();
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
