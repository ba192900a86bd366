#pragma once

#include "core/GameInstance.h"

namespace Orvanta {

enum class SceneType { TITLE, LOADING, LOBBY, GAME_LOBBY, IN_GAME, TEST_ROOM, LEVEL_EDITOR, NONE };

// Knows the current kind of scene, and switches to another one.
namespace GameSceneManager {

inline PerGameInstance<SceneType> _currentSceneType;

// Returns LOADING during a switch.
inline SceneType CurrentSceneType() {
    return *_currentSceneType;
}
inline void SetCurrentSceneType(SceneType type) {
    *_currentSceneType = type;
}
// Returns the scene to which the game is switching. If it isn't switching, returns the current scene.
SceneType NextOrCurrentSceneType();

// Returns true for scenes with a level: the waiting room, matches, the test room and the level editor.
inline bool IsGameScene(SceneType type = CurrentSceneType()) {
    return type >= SceneType::GAME_LOBBY && type <= SceneType::LEVEL_EDITOR;
}
// Returns true if runners can be spawned: the current scene has a level. This is never so during a switch,
// when CurrentSceneType() is LOADING.
inline bool IsReady() {
    return IsGameScene();
}
// Returns true in the level editor, also during a test play.
inline bool IsEditorScene() {
    return CurrentSceneType() == SceneType::LEVEL_EDITOR;
}

// Switches to another scene behind a loading screen, from the next frame on. Cancels a switch that is still
// running. If the scene can't be loaded, the player gets a message and returns to the lobby or the title.
void SetGameScene(SceneType type);

}  // namespace GameSceneManager
}  // namespace Orvanta
