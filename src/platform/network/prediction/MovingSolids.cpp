#include "network/prediction/MovingSolids.h"

#include <algorithm>
#include <cmath>

#include "collision/Collider.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {
const PerGame<MovingSolids> solids;
}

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

void MovingSolids::Record(int tick) {
    _lastTick = tick;
    std::erase_if(_solids, [](const Solid& solid) { return !solid.object; });
    for (Solid& solid : _solids)
        solid.poses[size_t(tick) % RecordedTicks] = {
            tick, solid.object->Position(), solid.object->Rotation()};
}

// Returns the current position if the tick isn't recorded.
Vector3 MovingSolids::PositionAt(const Solid& solid, double tick) {
    const int wholeTick = int(std::floor(tick));
    const Pose* from = solid.FindPose(wholeTick);
    const Pose* to = solid.FindPose(wholeTick + 1);
    if (!from) return solid.object->Position();
    if (!to) return from->position;
    return Lerp(from->position, to->position, float(tick - wholeTick));
}

// Returns how far from its real position the solid is drawn, because it was corrected shortly before this
// tick.
Vector3 MovingSolids::SmoothingOffsetAt(const Solid& solid, double tick) {
    constexpr float smoothingTicks = 6;
    constexpr float maxSmoothedDistance = 3;  // in cells; if the distance is longer, the model jumps
    if (solid.smoothingOffset == Vector3{} || solid.smoothingOffset.Length() > maxSmoothedDistance) return {};
    const float elapsedFraction = float(tick - solid.correctionTick) / smoothingTicks;
    return solid.smoothingOffset * std::clamp(1 - elapsedFraction, 0.f, 1.f);
}

void MovingSolids::PlaceModels(double tick) {
    for (Solid& solid : _solids) {
        if (!solid.object || !solid.model) continue;
        const Vector3 drawnPosition = PositionAt(solid, tick) + SmoothingOffsetAt(solid, tick);
        const Vector3 offset = drawnPosition - solid.object->Position();
        if (offset == solid.modelOffset) continue;
        solid.modelOffset = offset;
        solid.model->SetPosition(solid.object->ToWorld(solid.modelHome) + offset);
    }
}

Vector3 MovingSolids::MovementOfTouched(Vector3 feet, double fromTick, double toTick) const {
    constexpr float reach = 0.45f;  // half the width of a runner, and a margin
    constexpr float maxHeightAbove = 0.1f;
    for (const Solid& solid : _solids) {
        if (!solid.object || !solid.collider || !solid.collider->Active()) continue;
        const Vector3 startPosition = PositionAt(solid, fromTick);
        const Vector3 movement = PositionAt(solid, toTick) + SmoothingOffsetAt(solid, toTick) - startPosition;
        if (movement == Vector3{}) continue;
        // The bounds are those of the solid's current position, so move the feet along to compare them.
        const Vector3 movedFeet = feet + solid.object->Position() - startPosition;
        const Bounds bounds = solid.collider->WorldBounds();
        const bool isInReachX = movedFeet.x > bounds.Min().x - reach && movedFeet.x < bounds.Max().x + reach;
        const bool isInReachY =
            movedFeet.y > bounds.Min().y - reach && movedFeet.y < bounds.Max().y + maxHeightAbove;
        if (isInReachX && isInReachY) return movement;
    }
    return {};
}

Vector3 MovingSolids::MovementSince(GameObject& object, int tick) {
    const Solid* solid = Find(object);
    if (!solid) return {};
    const Pose* pose = solid->FindPose(tick);
    return pose ? object.Position() - pose->position : Vector3{};
}

void MovingSolids::Correct(GameObject& object, int tick, Vector3 movement) {
    const Vector3 correctedPosition = object.Position();
    object.Translate(movement);
    Solid* solid = Find(object);
    if (!solid) return;

    const Pose* lastPose = solid->FindPose(_lastTick);
    solid->smoothingOffset =
        lastPose ? lastPose->position + SmoothingOffsetAt(*solid, _lastTick) - object.Position() : Vector3{};
    solid->correctionTick = _lastTick;
    CorrectPosesSince(tick, *solid, correctedPosition, movement);
}

// Corrects the recorded poses from this tick on, in which the solid was at the corrected position. Assumes
// that the solid has moved as recorded since then, but no further than `maxMovement` in each direction.
void MovingSolids::CorrectPosesSince(int tick, Solid& solid, Vector3 correctedPosition, Vector3 maxMovement) {
    const auto limit = [](float movement, float maximum) {
        return std::clamp(movement, std::min(maximum, 0.f), std::max(maximum, 0.f));
    };
    const Pose* wrongPose = solid.FindPose(tick);
    const bool isRecorded = wrongPose;
    const Vector3 wrongPosition = isRecorded ? wrongPose->position : Vector3{};
    for (Pose& pose : solid.poses) {
        if (pose.tick < tick) continue;
        const Vector3 movement = isRecorded ? pose.position - wrongPosition : Vector3{};
        pose.position =
            correctedPosition + Vector3{limit(movement.x, maxMovement.x), limit(movement.y, maxMovement.y)};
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

MovingSolids::Rewind::Rewind(MovingSolids& solids) : _solids(solids) {
    for (Solid& solid : _solids._solids)
        if (solid.object)
            solid.poseBeforeRewind = {
                .position = solid.object->Position(), .rotation = solid.object->Rotation()};
}

MovingSolids::Rewind::~Rewind() {
    for (const Solid& solid : _solids._solids)
        if (solid.object) SetPose(solid, solid.poseBeforeRewind);
}

void MovingSolids::Rewind::To(int tick) {
    for (const Solid& solid : _solids._solids) {
        const Pose* pose = solid.FindPose(tick);
        if (solid.object && pose) SetPose(solid, *pose);
    }
}

}  // namespace Orvanta
