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
    const CollisionFlags flags = _slide.Flags();
    _flags = flags;

    const Vector3 previousPosition = Object().Position();
    const Geometry::Point moved = _slide.Displacement();
    const float z = previousPosition.z + displacement.z;  // colliders only block movements along x and y
    const Vector3 position{float(previousPosition.x + moved.x), float(previousPosition.y + moved.y), z};
    if (position != previousPosition) Object().SetPosition(position);
    if (!_slide.Touches().empty()) NotifyOfHits();
    return flags;  // not _flags, which has changed if a listener has called Move again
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
    // A listener may call Move again, and so this function. The nested call must not change the lists of this
    // one. So take the lists out of the members, and put them back at the end, to reuse their memory.
    std::vector<MoverHit> hits = std::move(_hits);
    std::vector<Ref<Component>> listeners = std::move(_listeners);
    hits.clear();
    for (const Slide::Touch& touch : _slide.Touches())
        hits.push_back({touch.collider, touch.point.ToVector(), touch.normal.ToVector()});
    listeners.assign(Object().Components().begin(), Object().Components().end());
    for (const MoverHit& hit : hits) {
        for (const Ref<Component>& listenerRef : listeners) {
            // Earlier listeners may have destroyed this listener or the collider.
            Component* listener = listenerRef.Get();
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
