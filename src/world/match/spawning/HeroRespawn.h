#pragma once

#include "data/modes/MatchType.h"
#include "network/PlayerRef.h"
#include "tasks/Task.h"

namespace Orvanta {

// Respawns a player's runner some seconds after its death, unless the match is decided or the session has
// ended by then. In solo runs where this costs a life, the player must have one left.
Task<> DelayRespawned(PlayerRef player, float seconds);

}  // namespace Orvanta
