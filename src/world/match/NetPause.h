#pragma once

namespace Orvanta {

// Almost stops all movement in the session. Ticks and timers go on. Does nothing if there are other players
// or bots, or on a client or game server.
void NetPause(int activePlayers);
void NetResume();

}  // namespace Orvanta
