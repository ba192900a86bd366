#pragma once

#include "data/modes/MatchType.h"
#include "network/PlayerRef.h"
#include "tasks/Task.h"

namespace Orvanta {

// Brings a dead runner back into a round that goes on, if his player has a life left. It outlives the dead one and ends
// with the session.
Task<> DelayRespawned(PlayerRef player, float seconds);

}  // namespace Orvanta
