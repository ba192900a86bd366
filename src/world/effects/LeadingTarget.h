#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Returns the best-placed runner who is alive and can be targeted, or null. Ignores the runner of one player,
// and with a radius also the runners who are farther away from `center`.
Agent* LeadingTarget(PlayerRef ignored);
Agent* LeadingTarget(PlayerRef ignored, Vector3 center, float radius);

}  // namespace Orvanta
