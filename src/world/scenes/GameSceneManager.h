#pragma once

#include "core/Peer.h"

namespace Orvanta {

enum class SceneType { TITLE, LOADING, LOBBY, GAME_LOBBY, IN_GAME, TEST_ROOM, LEVEL_EDITOR, NONE };

namespace GameSceneManager {

inline const PerPeer<SceneType> _currentSceneType;

inline SceneType CurrentSceneType() {
    return *_currentSceneType;
}
inline void SetCurrentSceneType(SceneType type) {
    *_currentSceneType = type;
}
// With its test play.
inline bool IsEditorScene() {
    return CurrentSceneType() == SceneType::LEVEL_EDITOR;
}

}  // namespace GameSceneManager
}  // namespace Orvanta
