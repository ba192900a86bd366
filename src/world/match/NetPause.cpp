#include "match/NetPause.h"

#include "network/NetworkRunner.h"

namespace Orvanta {

void NetPause(int activePlayers) {
    constexpr float pausedTimeStep = 0.001f;  // seconds
    NetworkRunner* runner = NetworkRunner::Current();
    if (runner && runner->IsServer() && runner->IsPlayer() && activePlayers == 1)
        runner->SetDeltaTime(pausedTimeStep);
}

// Doesn't check the number of players: if one has joined during the pause, the match would stay paused
// forever.
void NetResume() {
    if (NetworkRunner* runner = NetworkRunner::Current()) runner->SetDeltaTime(NetworkRunner::TickSeconds);
}

}  // namespace Orvanta
