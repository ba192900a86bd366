#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;

// The creatures near a place that can be followed from there.
std::vector<Agent*> NpcsNear(Vector3 place);

// Whom a missile follows: a runner who can be aimed at, the one with the lowest number first; if there is none, the nearest
// creature, for which it looks only once.
class Seeker {
public:
    // The way from there in the next tick, for a missile that flies this way and turns so fast.
    Vector3 Turn(Vector3 direction, Vector3 from, PlayerRef owner, float rotateSpeed, bool alsoNpcs);
    // The same for one who follows this target and no other.
    static Vector3 TurnTo(const Agent& target, Vector3 direction, Vector3 from, float rotateSpeed);

private:
    Agent* FindTarget(Vector3 from, PlayerRef owner, bool alsoNpcs);
    Agent* FindNpc(Vector3 from);

    Ref<Agent> _target;
    TickTimer _nextSearch;
    bool _hasLookedForNpc = false;
};

}  // namespace Orvanta
