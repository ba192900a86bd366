#include "core/Log.h"
#include "core/Peer.h"
#include "loop/Pace.h"

int main() {
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    Orvanta::ConsoleLog("The game has nothing to show yet; Ctrl+C ends it");
    Orvanta::RunUntilAskedToEnd();
}
