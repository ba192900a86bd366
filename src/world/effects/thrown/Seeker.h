#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;

// Returns up to 10 living creatures within 20 cells of a position.
std::vector<Agent*> NpcsNear(Vector3 position);

// Chooses the target of a homing missile: the best-placed opponent who can be targeted or, if there is none,
// the nearest creature. Each Seeker searches for a creature only once, but for opponents repeatedly.
class Seeker {
public:
    // Returns the direction for the next tick: the current one, turned towards the target. `rotateSpeed` is
    // how fast the missile turns, roughly in radians per second.
    Vector3 Turn(Vector3 direction, Vector3 position, PlayerRef owner, float rotateSpeed, bool includeNpcs);
    // Returns the direction for the next tick: the current one, turned towards `target` at `rotateSpeed`.
    static Vector3 TurnTowards(const Agent& target, Vector3 direction, Vector3 position, float rotateSpeed);

private:
    void UpdateTarget(Vector3 position, PlayerRef owner, bool includeNpcs);
    Agent* FindTarget(Vector3 position, PlayerRef owner, bool includeNpcs);
    Agent* FindNearestNpc(Vector3 position);

    Ref<Agent> _target;
    TickTimer _nextSearch;
    bool _hasSearchedNpc = false;
};

}  // namespace Orvanta
