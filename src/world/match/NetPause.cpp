#include "match/NetPause.h"

#include "network/NetworkRunner.h"

namespace Orvanta {

void NetPause(int activePlayers) {
    NetworkRunner* runner = NetworkRunner::Current();
    if (runner && runner->IsServer() && runner->IsPlayer() && activePlayers == 1)
        runner->SetDeltaTime(0.001f);
}

// Doesn't check the number of players: if one has joined during the pause, the match would stay paused
// forever.
void NetResume() {
    if (NetworkRunner* runner = NetworkRunner::Current())
        runner->SetDeltaTime(1.f / NetworkRunner::TicksPerSecond);
}

}  // namespace Orvanta
