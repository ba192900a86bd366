#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "core/Peer.h"
#include "level/storage/OfficialMaps.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"

int main() {
    Orvanta::Peer peer;
    const Orvanta::Peer::Scope scope(peer);
    Orvanta::InstallOfficialMaps();
    Orvanta::GameWindow window;
    const Orvanta::Stage stage(window);
    Orvanta::PlayerInput().Open();
    Orvanta::Sound().Open();
    window.Run();
}
