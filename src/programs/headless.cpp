// The game without a window: servers, tests of whole matches, measurements.

#include <chrono>
#include <thread>

#include "core/Peer.h"
#include "loop/Frame.h"

int main() {
    using namespace std::chrono_literals;
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    for (;;) {
        Orvanta::RunFrame(1.0 / 60);
        std::this_thread::sleep_for(16ms);
    }
}
