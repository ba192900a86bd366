#include "lobby/room/scene/RoomRunnerController.h"

#include <algorithm>

#include "animation/Animator.h"
#include "core/Angle.h"
#include "core/Clock.h"
#include "core/Random.h"
#include "data/constants/GameConfigData.h"
#include "lobby/room/scene/RoomController.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomRunnerController)

namespace {

constexpr float ArrivalDistance = 0.01f;  // the distance in cells at which a runner has reached a point

// Returns the angle in degrees to which a runner must turn to look in this direction. 0 is away from the
// viewer, along z. 90 is to the right, along x.
float YawOf(Vector3 direction) {
    return AngleOf({direction.z, direction.x});  // the angle from z towards x
}

const RoomObjectController& CurrentRoom() {
    return *RoomController::Instance()->Room();
}

}  // namespace

// The runner appears somewhere in the room instead of walking in.
void RoomRunnerController::OnEnabled() {
    _destination = CurrentRoom().RandomFreePoint();
    Object().SetPosition(_destination);
    _canChangeActivity = true;
    StartRandomActivity();
    // Two calls make the runner less predictable. Each of the two loops starts activities after its own
    // random pauses, so the next activity can also begin during a walk. The runner then changes direction.
    Wander();
    Wander();
}

void RoomRunnerController::OnDisabled() {
    StopRoutines(*this);
    StopActivity();
}

void RoomRunnerController::Greet() {
    StopActivity();
    _activity = FacePlayer("Tickle");
}

Routine RoomRunnerController::Wander() {
    for (;;) {
        co_await Delay(
            LocalRandom().Float(_randomMovementDelay, _randomMovementDelay + _randomMovementDelayModifier));
        if (_canChangeActivity) StartRandomActivity();
    }
}

// Uses free furniture or strolls to a point nearby. If neither is possible, the current activity goes on.
void RoomRunnerController::StartRandomActivity() {
    const bool wantsFurniture = LocalRandom().Chance(_furnitureChance);
    RoomSpot* freeSpot = wantsFurniture ? CurrentRoom().RandomFreeSpot() : nullptr;
    const std::optional<Vector3> pointNearby = RandomPointNearby();
    if (freeSpot) {
        StopActivity();
        _activity = UseFurniture(freeSpot);
    } else if (pointNearby && !IsTaken(*pointNearby)) {
        StopActivity();
        _activity = Stroll(*pointNearby);
    }
}

std::optional<Vector3> RoomRunnerController::RandomPointNearby() const {
    const auto randomOffset = [this] {
        return LocalRandom().Float(-_randomDestinationModifier, _randomDestinationModifier);
    };
    const Vector3 offset{randomOffset(), 0, randomOffset()};
    return CurrentRoom().NearestFreePoint(Object().Position() + offset);
}

bool RoomRunnerController::IsTaken(Vector3 position) const {
    constexpr float minDistance = 1.2f;  // cells
    const auto isClose = [&](const RoomRunnerController* other) {
        return other != this && Distance(other->_destination, position) < minDistance;
    };
    return std::ranges::any_of(Object().Parent()->GetAll<RoomRunnerController>(), isClose);
}

// ------------------------------------------------------------------------------------------ activities

void RoomRunnerController::StopActivity() {
    _activity.Stop();
    _canChangeActivity = true;
    if (_reservedSpot) _reservedSpot->Leave();
    _reservedSpot = {};
}

// Walks to the destination, and sometimes greets the player there.
Routine RoomRunnerController::Stroll(Vector3 destination) {
    const Routine walk = WalkTo(destination);
    co_await walk;
    if (!LocalRandom().Chance(_lookChance)) co_return;
    const Routine look = FacePlayer(DataManager::GameConfig->RunnerToggleAnimKey);
    co_await look;
}

Routine RoomRunnerController::UseFurniture(Ref<RoomSpot> spot) {
    _canChangeActivity = false;
    _reservedSpot = spot;
    spot->Reserve(*this);
    const Vector3 seat = spot->Object().Position();
    const Vector3 pointBesideSeat = CurrentRoom().NearestFreePoint(seat).value_or(seat);
    const Routine walk = WalkTo(pointBesideSeat);
    co_await walk;
    _targetYaw = YawOf(spot->Object().Forward());
    const Routine jump = JumpTo(seat);
    co_await jump;
    Object().Get<Animator>()->Play(spot->Clip());
    spot->StartFurnitureAnimation();
    co_await Delay(_useSeconds * LocalRandom().Float(1, 2));
    _canChangeActivity = true;  // the runner stays on the furniture until the next activity begins
}

// Turns towards the player and plays the animation `gesture` once.
Routine RoomRunnerController::FacePlayer(std::string gesture) {
    constexpr float yawTowardsPlayer = 180;  // degrees
    _canChangeActivity = false;
    const Routine stepDown = StepDownToFloor();
    co_await stepDown;
    _targetYaw = yawTowardsPlayer;
    Animator& body = *Object().Get<Animator>();
    body.Restart(gesture);
    const auto isGestureOver = [&body] { return body.State().Clip == "Idle"; };
    co_await Until(isGestureOver);
    _canChangeActivity = true;
}

// ---------------------------------------------------------------------------------------------- movement

Routine RoomRunnerController::WalkTo(Vector3 destination) {
    _destination = destination;
    const Routine stepDown = StepDownToFloor();  // does nothing unless the runner is still on furniture
    co_await stepDown;
    PlayRunAnimation();
    for (const Vector3 corner : CurrentRoom().FindPath(Object().Position(), destination)) {
        while (Distance(Object().Position(), corner) > ArrivalDistance) {
            const Vector3 offset = corner - Object().Position();
            const float stepLength = std::min(offset.Length(), _speed * Time().Delta());
            _targetYaw = YawOf(offset);
            Object().Translate(offset.Normalized() * stepLength);
            co_await NextFrame();
        }
    }
    PlayIdleAnimation();
}

// Jumps from the furniture to the floor. Does nothing if the runner stands on the floor.
Routine RoomRunnerController::StepDownToFloor() {
    const Vector3 position = Object().Position();
    const Vector3 floorPoint = CurrentRoom().NearestFreePoint(position).value_or(position);
    const bool isOnFloor = Distance(position, floorPoint) <= ArrivalDistance;
    if (isOnFloor) co_return;
    _targetYaw = YawOf(floorPoint - position);
    const Routine jump = JumpTo(floorPoint);
    co_await jump;
}

Routine RoomRunnerController::JumpTo(Vector3 destination) {
    constexpr float duration = 0.35f;  // seconds
    constexpr float maxHeight = 0.5f;  // cells, above the straight line to the destination
    const Vector3 start = Object().Position();
    Object().Get<Animator>()->Play("Jump");
    for (float progress = 0; progress < 1;) {
        progress = std::min(1.f, progress + Time().Delta() / duration);
        // A parabola: 0 at both ends, and maxHeight half way.
        const float height = 4 * maxHeight * progress * (1 - progress);
        Object().SetPosition(Lerp(start, destination, progress) + Vector3::Up() * height);
        co_await NextFrame();
    }
    PlayIdleAnimation();
}

void RoomRunnerController::PlayRunAnimation() {
    Animator& body = *Object().Get<Animator>();
    body.Set("Running", true);
    body.Set("Idle", false);
    body.Play("Run");
}

void RoomRunnerController::PlayIdleAnimation() {
    Animator& body = *Object().Get<Animator>();
    body.Set("Running", false);
    body.Set("Idle", true);
    body.Play("Idle");
}

// Turns the runner towards _targetYaw, in the direction that is shorter.
void RoomRunnerController::OnUpdate() {
    constexpr float turnSpeed = 600;  // degrees per second
    const float remainingAngle = std::remainder(_targetYaw - _yaw, 360.f);
    const float maxStep = turnSpeed * Time().Delta();
    _yaw += std::clamp(remainingAngle, -maxStep, maxStep);
    Object().SetRotation(Quaternion::FromEuler({0, _yaw, 0}));
}

}  // namespace Orvanta
