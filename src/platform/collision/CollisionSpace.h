#pragma once

#include "collision/Collider.h"
#include "collision/ContactPass.h"
#include "collision/geometry/Grid.h"

namespace Orvanta {

// The enabled colliders of a game instance.
class CollisionSpace {
public:
    CollisionSpace() = default;
    ~CollisionSpace();

    ContactPass Contacts;

    // Returns the grid after updating it with all colliders that have changed.
    Geometry::Grid& Grid();
    // The colliders that were added to the grid, changed in it or removed from it since the last contact
    // pass.
    std::vector<Ref<Collider>>& ChangedSinceContactPass() { return _changedSinceContactPass; }

    // The counter from which Collider::CreationNumber and Collider::EnabledNumber get their values.
    uint32_t NextNumber() { return ++_lastNumber; }
    uint32_t LastNumber() const { return _lastNumber; }
    // Marks the collider, so that the next call of Grid() adds it to the grid or updates it there.
    void QueueUpdate(Collider& collider);
    void Remove(Collider& collider);  // removes it from the grid at once

private:
    void UpdateInGrid(Collider& collider);
    void MarkForContactPass(Collider& collider);

    Geometry::Grid _grid;
    std::vector<Ref<Collider>> _changedSinceGridUpdate, _changedSinceContactPass;
    uint32_t _lastNumber = 0;
};

CollisionSpace& Collisions();

}  // namespace Orvanta
