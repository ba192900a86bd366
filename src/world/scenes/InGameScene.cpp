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

// Tells the backend that a solo run begins. The first try on a map is free. A player who leaves the map and
// comes back pays a life.
static Task<> ReportFirstSpawn(MatchType matchType) {
    const bool mustReport = matchType == MatchType::Stage || IsLifeUsingMatch(matchType);
    if (!mustReport) co_return;
    const Task<LifeResult> report = Account->UseLife(matchType, /*isFirstTry=*/true);
    const LifeResult result = co_await report;
    if (result == LifeResult::NoneLeft) Screens->Open("LifeLostPopupUI", {});
    if (result == LifeResult::Failed)
        Screens->Announce(LocalizationManager::Get("error_first_spawn"),
            [] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
}

Routine InGameScene::Init() {
    if (GameManager* match = GameManager::Instance->Get()) match->MatchStartTime = Time().UtcNow();
    const Task<> report = ReportFirstSpawn(GameManager::Room().MatchType);
    co_await report;
    SpawnRunners();
}

}  // namespace Orvanta
