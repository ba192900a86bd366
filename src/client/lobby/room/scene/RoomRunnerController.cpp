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

constexpr float Arrived = 0.01f;  // the distance in cells at which a runner has reached a point

float YawOf(Vector3 direction) {
    return AngleOf({direction.z, direction.x});
}

const RoomObjectController& Home() {
    return *RoomController::Instance()->Room();
}

}  // namespace

// The runner appears somewhere in the room instead of walking in.
void RoomRunnerController::OnEnabled() {
    _destination = Home().RandomPlace();
    Object().SetPosition(_destination);
    _isBusy = false;
    ChooseDestination();
    // Two routines choose destinations at random times, so that the runner sometimes changes direction on the
    // way.
    Wander();
    Wander();
}

void RoomRunnerController::OnDisabled() {
    StopRoutines(*this);
    Stop();
}

void RoomRunnerController::Greet() {
    Stop();
    _activity = FacePlayer("Tickle");
}

Routine RoomRunnerController::Wander() {
    for (;;) {
        co_await Delay(
            ShowRandom().Float(_randomMovementDelay, _randomMovementDelay + _randomMovementDelayModifier));
        if (!_isBusy) ChooseDestination();
    }
}

void RoomRunnerController::ChooseDestination() {
    RoomSpot* spot = ShowRandom().Chance(_furnitureChance) ? Home().RandomFreeSpot() : nullptr;
    const auto randomOffset = [this] {
        return ShowRandom().Float(-_randomDestinationModifier, _randomDestinationModifier);
    };
    const std::optional<Vector3> place =
        Home().Nearest(Object().Position() + Vector3{randomOffset(), 0, randomOffset()});
    if (!spot && (!place || IsTaken(*place))) return;
    Stop();
    _activity = spot ? Use(spot) : Stroll(*place);
}

bool RoomRunnerController::IsTaken(Vector3 place) const {
    constexpr float minDistance = 1.2f;  // cells
    const auto isClose = [&](const RoomRunnerController* other) {
        return other != this && Distance(other->_destination, place) < minDistance;
    };
    return std::ranges::any_of(Object().Parent()->GetAll<RoomRunnerController>(), isClose);
}

// ------------------------------------------------------------------------------------------ activities

void RoomRunnerController::Stop() {
    _activity.Stop();
    _isBusy = false;
    if (_spot) _spot->Leave();
    _spot = {};
}

Routine RoomRunnerController::Stroll(Vector3 place) {
    const Routine walk = WalkTo(place);
    co_await walk;
    if (!ShowRandom().Chance(_lookChance)) co_return;
    const Routine look = FacePlayer(DataManager::GameConfig->RunnerToggleAnimKey);
    co_await look;
}

Routine RoomRunnerController::Use(Ref<RoomSpot> spot) {
    _isBusy = true;
    _spot = spot;
    _spot->Reserve(*this);
    const Vector3 seat = _spot->Object().Position();
    const Routine walk = WalkTo(Home().Nearest(seat).value_or(seat));
    co_await walk;
    _facing = YawOf(_spot->Object().Forward());
    const Routine hop = Hop(seat);
    co_await hop;
    Object().Get<Animator>()->Play(_spot->Clip());
    _spot->Use();
    co_await Delay(_useSeconds * ShowRandom().Float(1, 2));
    _isBusy = false;
}

Routine RoomRunnerController::FacePlayer(std::string gesture) {
    constexpr float towardsPlayer = 180;
    _isBusy = true;
    const Routine stepDown = StepDown();
    co_await stepDown;
    _facing = towardsPlayer;
    Animator& body = *Object().Get<Animator>();
    body.Restart(gesture);
    co_await Until([&body] { return body.State().Clip == "Idle"; });
    _isBusy = false;
}

// ---------------------------------------------------------------------------------------------- movement

Routine RoomRunnerController::WalkTo(Vector3 place) {
    _destination = place;
    const Routine stepDown = StepDown();
    co_await stepDown;
    SetRun(true);
    for (const Vector3 corner : Home().FindPath(Object().Position(), place)) {
        while (Distance(Object().Position(), corner) > Arrived) {
            const Vector3 offset = corner - Object().Position();
            _facing = YawOf(offset);
            Object().Translate(offset.Normalized() * std::min(offset.Length(), _speed * Time().Delta()));
            co_await NextFrame();
        }
    }
    SetRun(false);
}

// Jumps from the furniture to the floor. Does nothing if the runner stands on the floor.
Routine RoomRunnerController::StepDown() {
    const Vector3 position = Object().Position(), floor = Home().Nearest(position).value_or(position);
    if (Distance(position, floor) <= Arrived) co_return;
    _facing = YawOf(floor - position);
    const Routine hop = Hop(floor);
    co_await hop;
}

Routine RoomRunnerController::Hop(Vector3 place) {
    constexpr float seconds = 0.35f, height = 0.5f;
    const Vector3 from = Object().Position();
    Object().Get<Animator>()->Play("Jump");
    for (float progress = 0; progress < 1;) {
        progress = std::min(1.f, progress + Time().Delta() / seconds);
        Object().SetPosition(
            Lerp(from, place, progress) + Vector3::Up() * (4 * height * progress * (1 - progress)));
        co_await NextFrame();
    }
    SetRun(false);
}

void RoomRunnerController::SetRun(bool run) {
    Animator& body = *Object().Get<Animator>();
    body.Set("Running", run);
    body.Set("Idle", !run);
    body.Play(run ? "Run" : "Idle");
}

void RoomRunnerController::OnUpdate() {
    constexpr float turnSpeed = 600;  // degrees per second
    const float remaining = std::remainder(_facing - _yaw, 360.f), step = turnSpeed * Time().Delta();
    _yaw += std::clamp(remaining, -step, step);
    Object().SetRotation(Quaternion::FromEuler({0, _yaw, 0}));
}

}  // namespace Orvanta
