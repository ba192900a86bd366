// The game without a window: servers, tests of whole matches, measurements.

#include "core/Log.h"
#include "core/Peer.h"
#include "level/storage/OfficialMaps.h"
#include "loop/Pace.h"

int main() {
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    Orvanta::InstallOfficialMaps();
    Orvanta::ConsoleLog("Running without a window; Ctrl+C ends the game");
    Orvanta::RunUntilAskedToEnd();
}
