#include "network/prediction/MovingSolids.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "collision/Collider.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {
PerGameInstance<MovingSolids> solids;

// Returns true if a runner whose feet are at this position stands on the solid or touches it from the side.
bool IsTouching(const Bounds& solid, Vector3 feet) {
    constexpr float reach = 0.45f;  // half the width of a runner, and a margin
    constexpr float maxHeightAbove = 0.1f;
    const bool isInReachX = feet.x > solid.Min().x - reach && feet.x < solid.Max().x + reach;
    const bool isInReachY = feet.y > solid.Min().y - reach && feet.y < solid.Max().y + maxHeightAbove;
    return isInReachX && isInReachY;
}

}  // namespace

MovingSolids& Solids() {
    return *solids;
}

void MovingSolids::Add(GameObject& object) {
    if (Find(object)) return;
    Solid& solid = _solids.emplace_back();
    solid.object = &object;
    for (Collider* collider : object.GetAll<Collider>(Inactive::Include))
        if (!collider->IsTrigger()) solid.collider = collider;
    solid.model = object.Find("Model");
    if (solid.model) solid.modelHome = solid.model->LocalPosition();
}

void MovingSolids::Teleport(GameObject& object, Vector3 position) {
    object.SetPosition(position);
    Solid* solid = Find(object);
    if (!solid) return;
    for (Pose& pose : solid->poses) pose.position = position;
    solid->smoothingOffset = {};
}

void MovingSolids::RecordPoses(int tick) {
    _lastTick = tick;
    std::erase_if(_solids, [](const Solid& solid) { return !solid.object; });
    for (Solid& solid : _solids)
        solid.poses[size_t(tick) % RecordedTicks] = {
            tick, solid.object->Position(), solid.object->Rotation()};
}

// Returns where the solid was at this moment, interpolated between two recorded ticks. Returns its current
// position if the moment isn't recorded.
Vector3 MovingSolids::PositionAt(const Solid& solid, double tick) {
    const int wholeTick = int(std::floor(tick));
    const Pose* from = solid.FindPose(wholeTick);
    const Pose* to = solid.FindPose(wholeTick + 1);
    if (!from) return solid.object->Position();
    if (!to) return from->position;
    return Lerp(from->position, to->position, float(tick - wholeTick));
}

// Returns the offset from the solid's real position to where it is drawn. This is zero, except for a few
// ticks after a correction, while the model moves smoothly to the corrected position.
Vector3 MovingSolids::SmoothingOffsetAt(const Solid& solid, double tick) {
    constexpr float smoothingTicks = 6;
    constexpr float maxSmoothedDistance = 3;  // in cells; if the distance is longer, the model jumps
    if (solid.smoothingOffset == Vector3{} || solid.smoothingOffset.Length() > maxSmoothedDistance) return {};
    const float elapsedFraction = float(tick - solid.correctionTick) / smoothingTicks;
    return solid.smoothingOffset * std::clamp(1 - elapsedFraction, 0.f, 1.f);
}

Vector3 MovingSolids::DrawnPositionAt(const Solid& solid, double tick) {
    return PositionAt(solid, tick) + SmoothingOffsetAt(solid, tick);
}

void MovingSolids::PlaceModels(double tick) {
    for (Solid& solid : _solids) {
        if (!solid.object || !solid.model) continue;
        const Vector3 offset = DrawnPositionAt(solid, tick) - solid.object->Position();
        if (offset == solid.modelOffset) continue;
        solid.modelOffset = offset;
        solid.model->SetPosition(solid.object->ToWorld(solid.modelHome) + offset);
    }
}

// Returns whether a runner touched the solid when the solid was at `pastPosition` and the runner's feet were
// at `pastFeet`.
bool MovingSolids::WasTouched(const Solid& solid, Vector3 pastPosition, Vector3 pastFeet) {
    // The collider has moved on to the solid's current position. So move the feet by the same distance.
    const Vector3 currentPosition = solid.object->Position();
    const Vector3 movedFeet = pastFeet + currentPosition - pastPosition;
    return IsTouching(solid.collider->WorldBounds(), movedFeet);
}

Vector3 MovingSolids::DisplacementOfTouchedSolid(Vector3 pastFeet, double pastTick, double drawnTick) const {
    for (const Solid& solid : _solids) {
        if (!solid.object || !solid.collider || !solid.collider->Active()) continue;
        const Vector3 pastPosition = PositionAt(solid, pastTick);
        const Vector3 movement = DrawnPositionAt(solid, drawnTick) - pastPosition;
        if (movement != Vector3{} && WasTouched(solid, pastPosition, pastFeet)) return movement;
    }
    return {};
}

Vector3 MovingSolids::MovementSince(GameObject& object, int tick) {
    const Solid* solid = Find(object);
    if (!solid) return {};
    const Pose* pose = solid->FindPose(tick);
    return pose ? object.Position() - pose->position : Vector3{};
}

void MovingSolids::RepeatMovement(
    GameObject& object, int tick, Vector3 positionAtTick, Vector3 unblockedMovement) {
    object.SetPosition(positionAtTick + unblockedMovement);
    Solid* solid = Find(object);
    if (!solid) return;

    // The model must not jump: it starts where it was drawn last, and moves to the corrected position
    // smoothly.
    Vector3 smoothingOffset;
    if (const Pose* lastPose = solid->FindPose(_lastTick)) {
        const Vector3 drawnPosition = lastPose->position + SmoothingOffsetAt(*solid, _lastTick);
        smoothingOffset = drawnPosition - object.Position();
    }
    solid->smoothingOffset = smoothingOffset;
    solid->correctionTick = _lastTick;
    CorrectPosesSince(tick, *solid, positionAtTick, unblockedMovement);
}

// Corrects the recorded poses of `tick` and all later ticks: at the end of `tick`, the solid was really at
// `positionAtTick`. Repeats the recorded movement from there, but only as far as `unblockedMovement`, which
// ends at the first obstacle.
void MovingSolids::CorrectPosesSince(
    int tick, Solid& solid, Vector3 positionAtTick, Vector3 unblockedMovement) {
    const auto limit = [](float movement, float maximum) {  // both can be negative
        return std::clamp(movement, std::min(maximum, 0.f), std::max(maximum, 0.f));
    };
    std::optional<Vector3> wrongPosition;  // empty if the tick isn't recorded
    if (const Pose* wrongPose = solid.FindPose(tick)) wrongPosition = wrongPose->position;
    for (Pose& pose : solid.poses) {
        if (pose.tick < tick) continue;
        const Vector3 recorded = wrongPosition ? pose.position - *wrongPosition : Vector3{};
        const Vector3 movement{limit(recorded.x, unblockedMovement.x), limit(recorded.y, unblockedMovement.y),
            limit(recorded.z, unblockedMovement.z)};
        pose.position = positionAtTick + movement;
    }
}

MovingSolids::Solid* MovingSolids::Find(const GameObject& object) {
    const auto found =
        std::ranges::find_if(_solids, [&](const Solid& solid) { return solid.object == &object; });
    return found == _solids.end() ? nullptr : &*found;
}

void MovingSolids::SetPose(const Solid& solid, const Pose& pose) {
    if (solid.object->Position() != pose.position || solid.object->Rotation() != pose.rotation)
        solid.object->SetPose(pose.position, pose.rotation);
}

MovingSolids::ScopedRewind::ScopedRewind(MovingSolids& solids) : _solids(solids) {
    for (Solid& solid : _solids._solids)
        if (solid.object)
            solid.poseBeforeRewind = {
                .position = solid.object->Position(), .rotation = solid.object->Rotation()};
}

MovingSolids::ScopedRewind::~ScopedRewind() {
    for (const Solid& solid : _solids._solids)
        if (solid.object) SetPose(solid, solid.poseBeforeRewind);
}

void MovingSolids::ScopedRewind::MoveSolidsTo(int tick) {
    for (const Solid& solid : _solids._solids) {
        const Pose* pose = solid.FindPose(tick);
        if (solid.object && pose) SetPose(solid, *pose);
    }
}

}  // namespace Orvanta
