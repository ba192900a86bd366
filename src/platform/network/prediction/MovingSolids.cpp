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
    solid->gap = {};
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
    const int from = int(std::floor(tick)), to = from + 1;
    const Pose& fromPose = solid.poses[size_t(from) % RecordedTicks];
    const Pose& toPose = solid.poses[size_t(to) % RecordedTicks];
    if (fromPose.tick != from) return solid.object->Position();
    if (toPose.tick != to) return fromPose.position;
    return Lerp(fromPose.position, toPose.position, float(tick - from));
}

Vector3 MovingSolids::GapAt(const Solid& solid, double tick) {
    constexpr float ticksToClose = 6;
    constexpr float maxGap = 3;  // in cells; across a wider gap, the model jumps
    if (solid.gap == Vector3{} || solid.gap.Length() > maxGap) return {};
    const float closedFraction = float(tick - solid.correctionTick) / ticksToClose;
    return solid.gap * std::clamp(1 - closedFraction, 0.f, 1.f);
}

void MovingSolids::PlaceModels(double tick) {
    for (Solid& solid : _solids) {
        if (!solid.object || !solid.model) continue;
        const Vector3 offset = PositionAt(solid, tick) + GapAt(solid, tick) - solid.object->Position();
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
        const Vector3 from = PositionAt(solid, fromTick);
        const Vector3 movement = PositionAt(solid, toTick) + GapAt(solid, toTick) - from;
        if (movement == Vector3{}) continue;
        // The bounds are those of the current position, so move the feet there from where the solid was.
        const Vector3 point = feet + solid.object->Position() - from;
        const Bounds bounds = solid.collider->WorldBounds();
        const bool touches = point.x > bounds.Min().x - reach && point.x < bounds.Max().x + reach &&
                             point.y > bounds.Min().y - reach && point.y < bounds.Max().y + maxHeightAbove;
        if (touches) return movement;
    }
    return {};
}

Vector3 MovingSolids::MovementSince(GameObject& object, int tick) {
    const Solid* solid = Find(object);
    if (!solid) return {};
    const Pose& pose = solid->poses[size_t(tick) % RecordedTicks];
    return pose.tick == tick ? object.Position() - pose.position : Vector3{};
}

void MovingSolids::Correct(GameObject& object, int tick, Vector3 movement) {
    const Vector3 correctedPosition = object.Position();
    object.Translate(movement);
    Solid* solid = Find(object);
    if (!solid) return;

    const Pose& lastPose = solid->poses[size_t(_lastTick) % RecordedTicks];
    solid->gap = lastPose.tick == _lastTick ? lastPose.position + GapAt(*solid, _lastTick) - object.Position()
                                            : Vector3{};
    solid->correctionTick = _lastTick;

    // Correct the recorded poses: assume that the solid has moved as recorded, but no further than `movement`
    // in each direction.
    const auto limit = [](float moved, float total) {
        return std::clamp(moved, std::min(total, 0.f), std::max(total, 0.f));
    };
    const Pose wrongPose = solid->poses[size_t(tick) % RecordedTicks];
    for (Pose& pose : solid->poses) {
        if (pose.tick < tick) continue;
        const Vector3 moved = wrongPose.tick == tick ? pose.position - wrongPose.position : Vector3{};
        pose.position = correctedPosition + Vector3{limit(moved.x, movement.x), limit(moved.y, movement.y)};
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
        if (solid.object) solid.current = {0, solid.object->Position(), solid.object->Rotation()};
}

MovingSolids::Rewind::~Rewind() {
    for (const Solid& solid : _solids._solids)
        if (solid.object) SetPose(solid, solid.current);
}

void MovingSolids::Rewind::To(int tick) {
    for (const Solid& solid : _solids._solids) {
        const Pose& pose = solid.poses[size_t(tick) % RecordedTicks];
        if (solid.object && pose.tick == tick) SetPose(solid, pose);
    }
}

}  // namespace Orvanta
