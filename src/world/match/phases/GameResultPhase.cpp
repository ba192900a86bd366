#include "data/constants/GamePlayConsts.h"
#include "match/GameManager.h"
#include "match/hud/ClearHud.h"
#include "match/hud/HudEvents.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkRunner.h"
#include "ports/Sounds.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The match is over: everything leaves the screen, and the results come.
class GameResultPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::GameResult; }
    Task<> Enter(NetworkRunner& runner) override;

    static void SendResults();
};
REGISTER_COMPONENT(GameResultPhase)

Task<> GameResultPhase::Enter(NetworkRunner& runner) {
    const Ref<NetworkRunner> session = &runner;
    Time().Scale = 1;
    ClearHud();
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::Off);
    Sounds->StopAll();
    if (GameManager* match = GameManager::Instance->Get()) match->MatchEndTime = Time().UtcNow();
    if (runner.IsServer()) SendResults();
    co_await UnscaledDelay(DataManager::GamePlay->GameResultCutSceneDelay);
    if (HasEnded(session)) co_return;  // who runs alone may be in the next match by now
    InGameRaceResultSyncEvent::Trigger(InGameRaceResultSyncEvent::E::GameResultEnd);
    if (session->IsRunning() && session->Mode() != SessionMode::Single) co_await session->Shutdown();
}

void GameResultPhase::SendResults() {
    std::vector<PlayerRef> players;
    for (const Participant* player : PlayerManager::ActivePlayers())
        players.push_back(player->GetPlayerRef());
    AgentManager::DespawnAll();
    InGameRaceResultSyncEvent::Trigger(players, false);
}

}  // namespace Orvanta
