#include "collision/CollisionSpace.h"

#include "collision/geometry/Shape.h"
#include "core/GameInstance.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {
const PerGame<CollisionSpace> space;
}

CollisionSpace& Collisions() {
    return *space;
}

CollisionSpace::~CollisionSpace() {
    // Scenes may be destroyed after this space. Their colliders must not try to leave it then.
    for (const Geometry::Grid::Placed& placed : _grid.All()) {
        if (!placed.collider) continue;
        placed.collider->_place = Collider::Nowhere;
        placed.collider->_contacts = 0;
    }
}

Geometry::Grid& CollisionSpace::Grid() {
    if (_changed.empty()) return _grid;
    for (const Ref<Collider>& collider : _changed)
        if (collider) Place(*collider);
    _changed.clear();
    return _grid;
}

void CollisionSpace::Update(Collider& collider) {
    collider._awaitsPlace = true;
    _changed.push_back(&collider);
}

void CollisionSpace::Place(Collider& collider) {
    collider._awaitsPlace = false;
    if (!collider._isOn) return;
    const Geometry::Grid::Placed now{
        &collider, collider.Object().GetLayer().Number(), collider._trigger, 0, collider.WorldShape()};
    if (!now.shape.IsFinite()) {
        if (collider._place != Collider::Nowhere) Remove(collider);
    } else if (collider._place == Collider::Nowhere) {
        collider._place = _grid.Add(now);
    } else {
        _grid.Change(collider._place, now);
    }
    AwaitPass(collider);
}

void CollisionSpace::Remove(Collider& collider) {
    _grid.Remove(collider._place);
    collider._place = Collider::Nowhere;
    AwaitPass(collider);
}

void CollisionSpace::AwaitPass(Collider& collider) {
    if (!std::exchange(collider._awaitsPass, true)) _moved.push_back(&collider);
}

}  // namespace Orvanta
