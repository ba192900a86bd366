#include "interfaces/Controls.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/launch/GameLauncher.h"
#include "match/launch/Gathering.h"
#include "network/NetworkRunner.h"
#include "scenes/LevelSpawnableSceneBase.h"
#include "simulation/OV.h"

namespace Orvanta {

// The waiting room, in which players run around until all players of the race have joined.
class GameLobbyScene final : public LevelSpawnableSceneBase {
    NetworkRoomInfo Map() const override { return {.MapCreatorId = OfficialCreatorId, .MapName = _map}; }
    Routine Init() override;
    void NetworkSpawnReady() override {
        TobBarUIEvent::Trigger(TobBarUIEvent::E::On);
        TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    }

    std::string _map;
    TEMPLATE_FIELDS(_map)
};
REGISTER_COMPONENT(GameLobbyScene)

Routine GameLobbyScene::Init() {
    const Ref<NetworkRunner> session = NetworkRunner::Current();
    if (HasEnded(session)) co_return;
    if (session->IsPlayer())
        Controls->Show();
    else
        Controls->Hide();
    if (session->IsServer()) {
        (*Gathering::Instance)->OnWaitingRoomLoaded();
        GameLauncher::Instance().FillUpWithStandIns();  // bots for the players who are missing
        GameModeManager::SpawnCrown();                  // players can chase it while they wait
        OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
    }
    const Routine localSpawn = SpawnLocalAgent();
    co_await localSpawn;
    SpawnBots();  // the runners of the stand-ins; does nothing on clients
}

}  // namespace Orvanta
