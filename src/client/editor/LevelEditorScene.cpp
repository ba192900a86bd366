/*
 * Sets up the map editor: loads its level, opens its UI in place of the game controls, and starts
 * music and a greeting.
 */
#include "editor/UserLevelEditorController.h"
#include "editor/screens/UserLevelEditorUI.h"
#include "interfaces/Controls.h"
#include "interfaces/Sounds.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneBase.h"

namespace Orvanta {

// The scene in which players build and test maps.
class LevelEditorScene final : public GameSceneBase {
    Routine Load() override {
        const Task<> level = Editor().LoadLevel();
        // Load finishes only after the level's task has completed.
        co_await level;
    }
    Routine Init() override {
        Controls->Hide();
        UIManager::Instance().OpenUI<UserLevelEditorUI>();
        // Nothing here is awaited, so this is no coroutine and must return a Routine itself.
        return {};
    }
    void NetworkSpawnReady() override {
        Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::StopAndPlay);
        Editor().ShowGreeting();
    }
};
REGISTER_COMPONENT(LevelEditorScene)

}  // namespace Orvanta
