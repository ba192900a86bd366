#include "core/Clock.h"
#include "effects/OVNetworkEffect.h"
#include "foundations/DebugPrint.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The time between two rounds: removes all runners and effects, and respawns the players who have lives left.
class RoundResultPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::RoundResult; }
    Task<> Enter(NetworkRunner& runner) override;

    static void DespawnEffectsAndRunners(NetworkRunner& session);
    static Task<> RespawnPlayers();
    void GoToNextPhase() override;

    static constexpr double MaxRespawnTime = 20;  // seconds
    float _resultTime = 1;                        // seconds before the runners are removed
    TEMPLATE_FIELDS(_resultTime)
};
REGISTER_COMPONENT(RoundResultPhase)

static void ShowAndStopWinner() {
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        if (!player->RoundWin) continue;
        RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Win, player->GetPlayerRef());
        // Stop the winner's runner: the controls are disabled now, so it would keep its direction and run on.
        if (OVHeroController* winner = AgentManager::Get(player->GetPlayerRef())) winner->NetworkCC().Reset();
    }
}

Task<> RoundResultPhase::Enter(NetworkRunner& runner) {
    const Ref<NetworkRunner> session = &runner;
    ShowAndStopWinner();
    if (!session->IsServer()) co_return;
    OV::GamePhaseManager->Get()->NextRound();  // only increases the number of the round
    co_await Delay(_resultTime);
    if (HasEnded(session)) co_return;
    DespawnEffectsAndRunners(*session);
    co_await NextFrame();
    co_await RespawnPlayers();
    GoToNextPhase();
}

void RoundResultPhase::DespawnEffectsAndRunners(NetworkRunner& session) {
    for (NetworkObject* object : session.Objects())
        if (object->Object().Get<OVNetworkEffect>()) session.Despawn(object);
    AgentManager::DespawnAll();
}

Task<> RoundResultPhase::RespawnPlayers() {
    for (const Participant* player : PlayerManager::ActivePlayers())
        if (player->Life > 0) OVHeroSpawnEvent::Trigger(*player);
    const double deadline = Time().UnscaledNow() + MaxRespawnTime;
    const auto haveAllSpawned = [] {
        const int playersWithLives = PlayerManager::GetAlivePlayerCount();
        return AgentManager::AgentsAlive() >= playersWithLives;
    };
    const auto isOver = [&] { return haveAllSpawned() || Time().UnscaledNow() > deadline; };
    co_await Until(isOver);
    if (!haveAllSpawned()) DebugPrint::LogError("RoundResultPhase", "Spawn timeout");
}

// Starts the next round, or ends the match if fewer than two players with lives are left.
void RoundResultPhase::GoToNextPhase() {
    IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    const bool hasSessionEnded = !phases || !phases->IsValid();
    if (hasSessionEnded) return;
    if (PlayerManager::GetAlivePlayerCount() >= 2) return phases->ChangeState(GamePhase::Countdown);
    GameModeManager::Instance().EndMatchByRanking();
}

}  // namespace Orvanta
