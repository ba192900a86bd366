#pragma once

namespace Orvanta {

// The pause of those who play alone: what moves in the session all but stands still; its ticks and timers go on. Nothing happens with
// other players or bots in the match, and on a client.
void NetPause(int activePlayers);
void NetResume();

}  // namespace Orvanta
