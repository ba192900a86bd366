#pragma once

#include "core/Peer.h"
#include "tasks/Task.h"

namespace Orvanta {

enum class SceneType { TITLE, LOADING, LOBBY, GAME_LOBBY, IN_GAME, TEST_ROOM, LEVEL_EDITOR, NONE };

// Which kind of scene this peer is in, and the way to another one.
namespace GameSceneManager {

inline const PerPeer<SceneType> _currentSceneType;

// LOADING while there is a switch.
inline SceneType CurrentSceneType() {
    return *_currentSceneType;
}
inline void SetCurrentSceneType(SceneType type) {
    *_currentSceneType = type;
}
// Where runners run.
inline bool IsGameScene() {
    return CurrentSceneType() >= SceneType::GAME_LOBBY && CurrentSceneType() <= SceneType::LEVEL_EDITOR;
}
// With its test play.
inline bool IsEditorScene() {
    return CurrentSceneType() == SceneType::LEVEL_EDITOR;
}

// Behind a loading screen. If it fails, the player is told and comes back to the lobby; a newer switch takes the place of
// one that is still under way.
void SetGameScene(SceneType type);

}  // namespace GameSceneManager
}  // namespace Orvanta
