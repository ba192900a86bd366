#pragma once

#include "core/GameInstance.h"

namespace Orvanta {

enum class SceneType { TITLE, LOADING, LOBBY, GAME_LOBBY, IN_GAME, TEST_ROOM, LEVEL_EDITOR, NONE };

// Which kind of scene this peer is in, and the way to another one.
namespace GameSceneManager {

inline const PerGame<SceneType> _currentSceneType;

// LOADING while there is a switch.
inline SceneType CurrentSceneType() {
    return *_currentSceneType;
}
inline void SetCurrentSceneType(SceneType type) {
    *_currentSceneType = type;
}
// Where a switch that is under way leads to; else the current one.
SceneType NextSceneType();

// Where runners run.
inline bool IsGameScene(SceneType type = CurrentSceneType()) {
    return type >= SceneType::GAME_LOBBY && type <= SceneType::LEVEL_EDITOR;
}
// Runners can come: there is a level, and no switch is under way.
inline bool IsReady() {
    return IsGameScene();
}
// With its test play.
inline bool IsEditorScene() {
    return CurrentSceneType() == SceneType::LEVEL_EDITOR;
}

// Behind a loading screen, from the next frame on. If it fails, the player is told and comes back to the lobby; a newer
// switch ends one that is still under way.
void SetGameScene(SceneType type);

}  // namespace GameSceneManager
}  // namespace Orvanta
