#pragma once

#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The base class of components that load and start a kind of scene. The scene's file, such as
// content/scenes/Lobby.scene.json, contains the component. Its routines end with the scene:
//
//     class LobbyScene final : public GameSceneBase {
//         Routine Load() override;
//     };
//     REGISTER_COMPONENT(LobbyScene)
class GameSceneBase : public Component {
public:
    // Called behind the loading screen, when the objects of the scene's file exist.
    virtual Routine Load() { return {}; }
    // Called behind the loading screen, when the scene has become the current one.
    virtual Routine Init() { return {}; }
    // Called when the loading screen has closed. In a match, all clients that respond have loaded the scene
    // by then.
    virtual void NetworkSpawnReady() {}

protected:
    // Shows on the loading screen how many steps are done.
    static void ShowProgress(size_t doneSteps, size_t allSteps);
};

}  // namespace Orvanta
