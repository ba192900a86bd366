#include "match/GameModeManager.h"

#include "level/format/UserLevelData.h"

namespace Orvanta {

void GameModeManager::SetLevelMode(const UserLevelData& level) {
    _modeType = level.ModeType;
}

}  // namespace Orvanta
