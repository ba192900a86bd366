/*
 * Changed colliders wait in a list until Grid() is called, so several changes between two calls
 * cost one update. Updates of active colliders and removals also put the collider on a second
 * list, which tells ContactPass whose overlaps to check again. Flags in the collider keep it from
 * being queued twice.
 */
#include "collision/CollisionSpace.h"

#include "collision/geometry/Shape.h"
#include "core/GameInstance.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {
PerGameInstance<CollisionSpace> space;
}

CollisionSpace& Collisions() {
    return *space;
}

CollisionSpace::~CollisionSpace() {
    // Colliders may outlive this collision space. Make sure that they don't access it when they are
    // destroyed.
    for (const Geometry::Grid::Entry& entry : _grid.All()) {
        if (!entry.collider) continue;
        entry.collider->_gridId = Collider::NotInGrid;
        // With a count of 0, OnDisabled and OnDestroyed don't call EndContactsOf.
        entry.collider->_contactCount = 0;
    }
}

Geometry::Grid& CollisionSpace::Grid() {
    if (_changedSinceGridUpdate.empty()) return _grid;
    for (const Ref<Collider>& collider : _changedSinceGridUpdate)
        if (collider) UpdateInGrid(*collider);
    _changedSinceGridUpdate.clear();
    return _grid;
}

void CollisionSpace::QueueUpdate(Collider& collider) {
    collider._isChangedSinceGridUpdate = true;
    _changedSinceGridUpdate.push_back(&collider);
}

void CollisionSpace::UpdateInGrid(Collider& collider) {
    // Reset this even for an inactive collider, since MarkChanged queues only colliders without
    // the flag, and this one may be enabled again.
    collider._isChangedSinceGridUpdate = false;
    if (!collider._isActive) return;  // OnDisabled has removed it from the grid
    const Geometry::Grid::Entry entry{.collider = &collider,
        .layer = collider.Object().GetLayer().Number(),
        .isTrigger = collider._trigger,
        .shape = collider.WorldShape()};
    const bool canBeInGrid = entry.shape.IsFinite();
    if (!canBeInGrid) {
        // It stays out of the grid until a later change makes its shape finite.
        if (collider.IsInGrid()) Remove(collider);
    } else if (!collider.IsInGrid()) {
        collider._gridId = _grid.Add(entry);
    } else {
        _grid.Change(collider._gridId, entry);
    }
    MarkForContactPass(collider);
}

void CollisionSpace::Remove(Collider& collider) {
    _grid.Remove(collider._gridId);
    collider._gridId = Collider::NotInGrid;
    // The contact pass then finds no overlaps for the collider, and so ends the contacts that it
    // still has.
    MarkForContactPass(collider);
}

void CollisionSpace::MarkForContactPass(Collider& collider) {
    if (collider._isChangedSinceContactPass) return;
    collider._isChangedSinceContactPass = true;
    _changedSinceContactPass.push_back(&collider);
}

}  // namespace Orvanta
