#pragma once

#include "data/modes/MatchType.h"
#include "network/PlayerRef.h"
#include "tasks/Task.h"

namespace Orvanta {

// Respawns a player's runner some seconds after its death, if the player has a life left and the round goes
// on. Gives up if the session ends meanwhile.
Task<> DelayRespawned(PlayerRef player, float seconds);

}  // namespace Orvanta
