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

void MovingSolids::Add(GameObject& solid) {
    if (Find(solid)) return;
    Solid& added = _solids.emplace_back();
    added.object = &solid;
    for (Collider* collider : solid.GetAll<Collider>(Inactive::Include))
        if (!collider->IsTrigger()) added.collider = collider;
    added.model = solid.Find("Model");
    if (added.model) added.home = added.model->LocalPosition();
}

void MovingSolids::Put(GameObject& object, Vector3 place) {
    object.SetPosition(place);
    Solid* solid = Find(object);
    if (!solid) return;
    for (Pose& pose : solid->poses) pose.position = place;
    solid->gap = {};
}

void MovingSolids::Remember(int tick) {
    _now = tick;
    std::erase_if(_solids, [](const Solid& solid) { return !solid.object; });
    for (Solid& solid : _solids)
        solid.poses[size_t(tick) % Ticks] = {tick, solid.object->Position(), solid.object->Rotation()};
}

// Returns the current position if the tick isn't recorded.
Vector3 MovingSolids::PlaceAt(const Solid& solid, double tick) {
    const int from = int(std::floor(tick));
    const Pose &before = solid.poses[size_t(from) % Ticks], &after = solid.poses[size_t(from + 1) % Ticks];
    if (before.tick != from) return solid.object->Position();
    if (after.tick != from + 1) return before.position;
    return Lerp(before.position, after.position, float(tick - from));
}

Vector3 MovingSolids::GapAt(const Solid& solid, double tick) {
    // In ticks and cells. Across a wider gap, the model jumps.
    constexpr float ticksToClose = 6, widest = 3;
    if (solid.gap == Vector3{} || solid.gap.Length() > widest) return {};
    return solid.gap * std::clamp(1 - float(tick - solid.gapSince) / ticksToClose, 0.f, 1.f);
}

void MovingSolids::Draw(double tick) {
    for (Solid& solid : _solids) {
        if (!solid.object || !solid.model) continue;
        const Vector3 behind = PlaceAt(solid, tick) + GapAt(solid, tick) - solid.object->Position();
        if (behind == solid.behind) continue;
        solid.behind = behind;
        solid.model->SetPosition(solid.object->ToWorld(solid.home) + behind);
    }
}

Vector3 MovingSolids::CarriedSince(Vector3 feet, double then, double now) const {
    constexpr float reach = 0.45f;  // half the width of a runner, and a margin
    for (const Solid& solid : _solids) {
        if (!solid.object || !solid.collider || !solid.collider->Active()) continue;
        const Vector3 before = PlaceAt(solid, then), moved = PlaceAt(solid, now) + GapAt(solid, now) - before;
        if (moved == Vector3{}) continue;
        const Vector3 at = feet + solid.object->Position() - before;
        const Bounds bounds = solid.collider->WorldBounds();
        const bool touches = at.x > bounds.Min().x - reach && at.x < bounds.Max().x + reach &&
                             at.y > bounds.Min().y - reach && at.y < bounds.Max().y + 0.1f;
        if (touches) return moved;
    }
    return {};
}

Vector3 MovingSolids::WaySince(GameObject& object, int tick) {
    const Solid* solid = Find(object);
    const Pose* known = solid ? &solid->poses[size_t(tick) % Ticks] : nullptr;
    return known && known->tick == tick ? object.Position() - known->position : Vector3{};
}

void MovingSolids::Correct(GameObject& object, int tick, Vector3 way) {
    const Vector3 place = object.Position();
    const auto onTheWay = [](float come, float whole) {
        return std::clamp(come, std::min(whole, 0.f), std::max(whole, 0.f));
    };
    object.Translate(way);
    Solid* solid = Find(object);
    if (!solid) return;
    const Pose then = solid->poses[size_t(tick) % Ticks];
    const Pose& last = solid->poses[size_t(_now) % Ticks];
    solid->gap = last.tick == _now ? last.position + GapAt(*solid, _now) - object.Position() : Vector3{};
    solid->gapSince = _now;
    for (Pose& pose : solid->poses) {
        if (pose.tick < tick) continue;
        const Vector3 come = then.tick == tick ? pose.position - then.position : Vector3{};
        pose.position = place + Vector3{onTheWay(come.x, way.x), onTheWay(come.y, way.y)};
    }
}

MovingSolids::Solid* MovingSolids::Find(const GameObject& object) {
    const auto found = std::ranges::find_if(_solids, [&](const Solid& one) { return one.object == &object; });
    return found == _solids.end() ? nullptr : &*found;
}

void MovingSolids::SetPose(const Solid& solid, const Pose& pose) {
    if (solid.object->Position() != pose.position || solid.object->Rotation() != pose.rotation)
        solid.object->SetPose(pose.position, pose.rotation);
}

MovingSolids::Then::Then(MovingSolids& solids) : _solids(solids) {
    for (Solid& solid : _solids._solids)
        if (solid.object) solid.now = {0, solid.object->Position(), solid.object->Rotation()};
}

MovingSolids::Then::~Then() {
    for (const Solid& solid : _solids._solids)
        if (solid.object) SetPose(solid, solid.now);
}

void MovingSolids::Then::Show(int tick) {
    for (const Solid& solid : _solids._solids) {
        const Pose& pose = solid.poses[size_t(tick) % Ticks];
        if (solid.object && pose.tick == tick) SetPose(solid, pose);
    }
}

}  // namespace Orvanta
