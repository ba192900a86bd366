#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;

// Returns the living creatures within 20 cells of a position.
std::vector<Agent*> NpcsNear(Vector3 place);

// Chooses the target of a homing missile: the best-placed opponent who can be targeted or, if there is none,
// the nearest creature. It searches for a creature only once.
class Seeker {
public:
    // Returns the direction for the next tick: the current one, turned towards the target. `rotateSpeed` is
    // how fast the missile turns, roughly in radians per second.
    Vector3 Turn(Vector3 direction, Vector3 from, PlayerRef owner, float rotateSpeed, bool alsoNpcs);
    // Like Turn, but towards a given target.
    static Vector3 TurnTo(const Agent& target, Vector3 direction, Vector3 from, float rotateSpeed);

private:
    Agent* FindTarget(Vector3 from, PlayerRef owner, bool alsoNpcs);
    Agent* FindNpc(Vector3 from);

    Ref<Agent> _target;
    TickTimer _nextSearch;
    bool _hasLookedForNpc = false;
};

}  // namespace Orvanta
