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

    PrepareSlide();
    _slide.Move(*this, displacement);
    _flags = _slide.Flags();

    const Vector3 previousPosition = Object().Position();
    const Geometry::Point moved = _slide.Displacement();
    const Vector3 position{float(previousPosition.x + moved.x), float(previousPosition.y + moved.y),
        previousPosition.z + displacement.z};
    if (position != previousPosition) Object().SetPosition(position);
    if (!_slide.Touches().empty()) NotifyOfHits();
    return _flags;
}

Vector3 CapsuleMover::AllowedMove(Vector3 displacement, const Collider* carrier) {
    if (!Active()) return displacement;
    PrepareSlide();
    _slide.Carry(*this, carrier, displacement);
    return {float(_slide.Displacement().x), float(_slide.Displacement().y), displacement.z};
}

void CapsuleMover::PrepareSlide() {
    _slide.skin = _skin;
    _slide.minWalkableNormalY = std::cos(_slopeLimit * std::numbers::pi / 180);
    _slide.stepHeight = _stepHeight;
}

void CapsuleMover::NotifyOfHits() {
    // A listener may call Move again, which uses the same two lists. So move the lists out of this object
    // until all listeners were called.
    std::vector<MoverHit> hits = std::move(_hits);
    std::vector<Ref<Component>> listeners = std::move(_listeners);
    hits.clear();
    for (const Slide::Touch& touch : _slide.Touches())
        hits.push_back({touch.collider, touch.point.ToVector(), touch.normal.ToVector()});
    listeners.assign(Object().Components().begin(), Object().Components().end());
    for (const MoverHit& hit : hits) {
        for (const Ref<Component>& listenerRef : listeners) {
            // Earlier listeners may have destroyed this one or the collider.
            Component* listener = listenerRef.Get();
            if (!listener || !hit.Other || !listener->Enabled()) continue;
            try {
                listener->OnMoverHit(hit);
            } catch (...) {
                LogUncaught(listener->ClassName(), listener->Object().Name());
            }
        }
    }
    // Give the memory of the lists back, for the next call.
    _hits = std::move(hits);
    _listeners = std::move(listeners);
}

}  // namespace Orvanta
