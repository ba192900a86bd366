#include "match/GameModeManager.h"

#include "level/format/UserLevelData.h"

namespace Orvanta::Engine {

void GameModeManager::SetLevelMode(const UserLevelEditor::UserLevelData& level) {
    _modeType = level.ModeType;
}

}  // namespace Orvanta::Engine
