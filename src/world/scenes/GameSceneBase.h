#pragma once

#include <memory>
#include <string>

#include "scenes/GameSceneManager.h"

namespace Orvanta {

// What a kind of scene does while it comes and when it goes. Each peer has one of each kind; they are registered where they
// are written:
//
//     const SceneKind lobby = SceneKind::Of<LobbyScene>(SceneType::LOBBY, "Lobby");
class GameSceneBase {
public:
    virtual ~GameSceneBase() = default;
    virtual Task<> PreLoad() { return {}; }  // what it needs before the old scene goes
    virtual Task<> Load() { return {}; }     // the objects of its file are there
    virtual void Init() {}                   // it is the current scene
    virtual void NetworkSpawnReady() {}      // for all peers
    virtual void Release() {}                // it is gone
};

struct SceneKind {
    // The file is content/scenes/NAME.scene.json; without one the scene begins empty.
    template <class Scene>
    static SceneKind Of(SceneType type, std::string name) {
        return {type, std::move(name),
            []() -> std::unique_ptr<GameSceneBase> { return std::make_unique<Scene>(); }};
    }

    using Make = std::unique_ptr<GameSceneBase> (*)();
    SceneKind(SceneType type, std::string name, Make make);
};

}  // namespace Orvanta
