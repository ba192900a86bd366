#include <nlohmann/json.hpp>

#include "core/Clock.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "scenes/LevelSpawnableSceneBase.h"

namespace Orvanta {

// The scene of a match.
class InGameScene final : public LevelSpawnableSceneBase {
    Routine Init() override;
    void NetworkSpawnReady() override {
        GameModeManager::Instance().InGameSceneReady();
        TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    }
};
REGISTER_COMPONENT(InGameScene)

// Asks the backend whether the player may begin a solo run. This can cost a life: the first try on a map is
// free, but a player who has left the map and comes back pays. If the player has no life left or the call
// fails, a message appears, and the player returns to the lobby after it.
static Task<> ReportFirstSpawn(MatchType matchType) {
    if (!SpawnsNeedPermission(matchType)) co_return;
    const Task<SpawnPermission> report = Account->RequestSpawnPermission(matchType, /*isFirstSpawn=*/true);
    const SpawnPermission result = co_await report;  // never PuzzleExpired, which only later tries return
    if (result == SpawnPermission::NoLifeLeft) Screens->Open("LifeLostPopupUI", {});  // leads to the lobby
    const auto returnToLobby = [] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); };
    if (result == SpawnPermission::Failed)
        Screens->Announce(LocalizationManager::Get("error_first_spawn"), returnToLobby);
}

Routine InGameScene::Init() {
    if (GameManager* match = GameManager::Instance->Get()) match->MatchStartTime = Time().UtcNow();
    const Task<> report = ReportFirstSpawn(GameManager::Room().MatchType);
    co_await report;
    SpawnRunners();
}

}  // namespace Orvanta
