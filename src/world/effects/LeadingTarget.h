#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Returns the best-placed runner who is alive and can be targeted, or null. Leaves out the runner of the
// player `ignored`. The second function also leaves out runners who are farther from `center` than `radius`.
Agent* LeadingTarget(PlayerRef ignored);
Agent* LeadingTarget(PlayerRef ignored, Vector3 center, float radius);

}  // namespace Orvanta
