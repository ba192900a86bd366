#pragma once

namespace Orvanta {

// Slows all movement in the session down to almost nothing. Ticks and timers go on. Only a player who is
// alone can pause: does nothing on a client or game server, or if `activePlayers`, the number of players and
// bots, isn't 1.
void NetPause(int activePlayers);
void NetResume();  // ends the pause

}  // namespace Orvanta
