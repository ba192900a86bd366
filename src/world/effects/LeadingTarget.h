#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// The runner nearest to winning who is alive and can be aimed at, but for this one.
Agent* LeadingTarget(PlayerRef besides);
Agent* LeadingTarget(PlayerRef besides, Vector3 near, float reach);

}  // namespace Orvanta
