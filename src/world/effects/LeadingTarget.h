#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Returns the best-placed runner who is alive and can be targeted, or null. Ignores the player `besides`, and
// with a reach also the runners who are farther away from `near`.
Agent* LeadingTarget(PlayerRef besides);
Agent* LeadingTarget(PlayerRef besides, Vector3 near, float reach);

}  // namespace Orvanta
