#include "collision/CapsuleMover.h"

#include <numbers>

#include "core/Log.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(CapsuleMover)

Geometry::Shape CapsuleMover::WorldShape() const {
    return ShapeAlong(Vector3::Up());
}

CollisionFlags CapsuleMover::Move(Vector3 displacement) {
    _flags = CollisionFlags::None;
    if (!Active()) return _flags;

    _slide.skin = _skin;
    _slide.walkable = std::cos(_steepest * std::numbers::pi / 180);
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

void CapsuleMover::TellHits() {
    // Who is told may move again, or destroy any of them.
    std::vector<MoverHit> hits;
    for (const Slide::Touch& touch : _slide.Touches())
        hits.push_back({touch.collider, touch.point.ToVector(), touch.normal.ToVector()});
    const std::vector<Ref<Component>> listeners(Object().Components().begin(), Object().Components().end());
    for (const MoverHit& hit : hits) {
        for (const Ref<Component>& listener : listeners) {
            if (!listener || !hit.Other || !listener->Enabled()) continue;
            try {
                listener->OnMoverHit(hit);
            } catch (...) {
                LogCurrentException("a component of " + listener->Object().Name() + " failed in a move");
            }
        }
    }
}

}  // namespace Orvanta
