#include "app/GameWindow.h"
#include "core/Peer.h"

int main() {
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    Orvanta::GameWindow window;
    window.Run();
}
