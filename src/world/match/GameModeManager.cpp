#include "match/GameModeManager.h"

#include <algorithm>

#include "level/format/UserLevelData.h"
#include "match/hud/HudEvents.h"
#include "match/players/PlayerManager.h"

namespace Orvanta {

using enum ModeType;

void GameModeManager::SetLevelMode(const UserLevelData& level) {
    _modeType = level.ModeType;
}

void GameModeManager::OnPlayerDead(PlayerRef playerRef) const {
    IPlayer* player = PlayerManager::Get(playerRef);
    if (player && (_modeType == Main || _modeType == FallingSky))
        player->SetLife(std::max(0, player->GetLife() - 1));
}

void GameModeManager::ProcessHeroSpawn(PlayerRef player) const {
    if (_modeType == Main || _modeType == TimeAttack || _modeType == FallingSky)
        RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Spawn, player);
}

}  // namespace Orvanta
