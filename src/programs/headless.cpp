// The game without a window: servers, tests of whole matches, measurements.

#include "core/Log.h"
#include "core/Peer.h"
#include "loop/Pace.h"

int main() {
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    Orvanta::ConsoleLog("Running without a window; Ctrl+C ends the game");
    Orvanta::RunUntilAskedToEnd();
}
