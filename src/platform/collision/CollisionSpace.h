#pragma once

#include "collision/Collider.h"
#include "collision/ContactPass.h"
#include "collision/geometry/Grid.h"

namespace Orvanta {

// The colliders of a peer.
class CollisionSpace {
public:
    CollisionSpace() = default;
    ~CollisionSpace();

    ContactPass Contacts;

    // With everybody where they are now.
    Geometry::Grid& Grid();
    // Those whose place has changed since the last contact pass.
    std::vector<Ref<Collider>>& Moved() { return _moved; }

    uint32_t NextOrder() { return ++_lastOrder; }
    uint32_t LastOrder() const { return _lastOrder; }
    void Update(Collider& collider);  // before the next query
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
