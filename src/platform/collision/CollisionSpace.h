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
    // The colliders that were added to the grid, changed or removed from it since the last contact pass.
    std::vector<Ref<Collider>>& Moved() { return _moved; }

    uint32_t NextOrder() { return ++_lastOrder; }
    uint32_t LastOrder() const { return _lastOrder; }
    void Update(Collider& collider);  // takes effect with the next call of Grid()
    void Remove(Collider& collider);

private:
    void Place(Collider& collider);
    void AwaitPass(Collider& collider);

    Geometry::Grid _grid;
    std::vector<Ref<Collider>> _changed, _moved;
    uint32_t _lastOrder = 0;
};

CollisionSpace& Collisions();

}  // namespace Orvanta
