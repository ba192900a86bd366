#include "collision/CapsuleMover.h"

#include <numbers>

#include "events/UncaughtError.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(CapsuleMover)

Geometry::Shape CapsuleMover::WorldShape() const {
    return ShapeAlong(Vector3::Up());
}

CollisionFlags CapsuleMover::Move(Vector3 displacement) {
    _flags = CollisionFlags::None;
    if (!Active() || !std::isfinite(displacement.LengthSquared())) return _flags;

    _slide.skin = _skin;
    _slide.walkable = std::cos(_slopeLimit * std::numbers::pi / 180);
    _slide.stepHeight = _stepHeight;
    _slide.Move(*this, displacement);
    _flags = _slide.Flags();

    const Vector3 before = Object().Position();
    const Vector3 now{
        float(before.x + _slide.Moved().x), float(before.y + _slide.Moved().y), before.z + displacement.z};
    if (now != before) Object().SetPosition(now);
    if (!_slide.Touches().empty()) TellHits();
    return _flags;
}

Vector3 CapsuleMover::AllowedMove(Vector3 displacement, const Collider* carrier) {
    if (!Active()) return displacement;
    _slide.skin = _skin;
    _slide.walkable = std::cos(_slopeLimit * std::numbers::pi / 180);
    _slide.Carry(*this, carrier, displacement);
    return {float(_slide.Moved().x), float(_slide.Moved().y), displacement.z};
}

void CapsuleMover::TellHits() {
    // A listener may call Move again, or destroy colliders and other listeners.
    std::vector<MoverHit> hits = std::move(_hits);
    std::vector<Ref<Component>> listeners = std::move(_listeners);
    hits.clear();
    for (const Slide::Touch& touch : _slide.Touches())
        hits.push_back({touch.collider, touch.point.ToVector(), touch.normal.ToVector()});
    listeners.assign(Object().Components().begin(), Object().Components().end());
    for (const MoverHit& hit : hits) {
        for (const Ref<Component>& each : listeners) {
            Component* listener = each.Get();
            if (!listener || !hit.Other || !listener->Enabled()) continue;
            try {
                listener->OnMoverHit(hit);
            } catch (...) {
                LogUncaught(listener->ClassName(), listener->Object().Name());
            }
        }
    }
    _hits = std::move(hits);
    _listeners = std::move(listeners);
}

}  // namespace Orvanta
