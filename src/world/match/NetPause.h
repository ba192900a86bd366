#pragma once

namespace Orvanta {

// Almost stops all movement in the session. Ticks and timers go on. Does nothing on a client or game server,
// or if `activePlayers`, the number of players and bots, isn't 1.
void NetPause(int activePlayers);
void NetResume();  // ends the pause

}  // namespace Orvanta
