#pragma once

#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// What a kind of scene does while it comes. It stands in the scene's file, content/scenes/Lobby.scene.json, and whatever
// it waits for ends with the scene:
//
//     class LobbyScene final : public GameSceneBase {
//         Routine Load() override;
//     };
//     REGISTER_COMPONENT(LobbyScene)
class GameSceneBase : public Component {
public:
    virtual Routine Load() { return {}; }  // behind the loading screen; the objects of its file are there
    virtual Routine Init() { return {}; }  // it is the current scene
    virtual void NetworkSpawnReady() {}    // on all peers; the loading screen has gone

protected:
    // While it loads: so many of its steps are done.
    static void ShowProgress(size_t done, size_t steps);
};

}  // namespace Orvanta
