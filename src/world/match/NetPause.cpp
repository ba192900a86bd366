#include "match/NetPause.h"

#include "network/NetworkRunner.h"

namespace Orvanta {

void NetPause(int activePlayers) {
    constexpr float pausedTimeStep = 0.001f;  // seconds
    NetworkRunner* runner = NetworkRunner::Current();
    if (runner && runner->IsServer() && runner->IsPlayer() && activePlayers == 1)
        runner->SetDeltaTime(pausedTimeStep);
}

// Unlike NetPause, this function works for any number of players. Otherwise, a match would stay paused
// forever if a player joined during the pause.
void NetResume() {
    if (NetworkRunner* runner = NetworkRunner::Current()) runner->SetDeltaTime(NetworkRunner::TickSeconds);
}

}  // namespace Orvanta
