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

// Where a match takes place.
class InGameScene final : public LevelSpawnableSceneBase {
    Routine Init() override;
    void NetworkSpawnReady() override {
        GameModeManager::Instance().InGameSceneReady();
        TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    }
};
REGISTER_COMPONENT(InGameScene)

// A first try is free. Who has left a map and comes back to it needs a life, as for starting over there.
static Task<> ReportFirstSpawn(MatchType match) {
    if (match != MatchType::Stage && !IsLifeUsingMatch(match)) co_return;
    const Task<LifeAnswer> report = Account->UseLife(match, true);
    const LifeAnswer answer = co_await report;
    if (answer == LifeAnswer::NoneLeft) Screens->Open("LifeLostPopupUI", {});
    if (answer == LifeAnswer::Failed)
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
