#include "data/constants/GamePlayConsts.h"
#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/hud/ClearHud.h"
#include "match/hud/HudEvents.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkRunner.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The last phase of a match: clears the screen and shows the results. Then a networked session ends.
class GameResultPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::GameResult; }
    Task<> Enter(NetworkRunner& runner) override;
    void GoToNextPhase() override;

    static void SendResults();
    static Task<> WaitUntilClientsHaveLeft(Ref<NetworkRunner> session);
};
REGISTER_COMPONENT(GameResultPhase)

Task<> GameResultPhase::Enter(NetworkRunner& runner) {
    const Ref<NetworkRunner> session = &runner;  // becomes null if the runner is destroyed during a wait
    Time().Scale = 1;                            // ends the slow motion in which the winner was shown
    ClearHud();
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::Off);
    Sounds->StopAll();
    Sounds->Play(SoundName::ResultMusic, SameClipPlayType::Skip);
    if (GameManager* match = GameManager::Instance->Get()) match->MatchEndTime = Time().UtcNow();
    if (session->IsServer()) SendResults();
    co_await UnscaledDelay(DataManager::GamePlay->GameResultCutSceneDelay);
    if (HasEnded(session)) co_return;  // a solo player can start the next match during the delay
    InGameRaceResultSyncEvent::ShowResult();
    if (session->Mode() == SessionMode::Single) co_return;  // PlayMatch ends the session
    if (session->IsServer()) co_await WaitUntilClientsHaveLeft(session);
    if (!HasEnded(session)) co_await session->Shutdown();
}

// Each client leaves when it has shown the result. The authority waits for this, because a client that hasn't
// responded for a moment may not have received the result yet.
Task<> GameResultPhase::WaitUntilClientsHaveLeft(Ref<NetworkRunner> session) {
    constexpr double maxWait = 15;  // seconds
    const double deadline = Time().UnscaledNow() + maxWait;
    const auto isOver = [session, deadline] {
        if (HasEnded(session) || Time().UnscaledNow() > deadline) return true;
        const size_t localPlayers = session->IsPlayer() ? 1 : 0;
        return session->Players().size() <= localPlayers;
    };
    co_await Until(isOver);
}

void GameResultPhase::GoToNextPhase() {
    InGameRaceResultSyncEvent::ShowResult();
    NetworkRunner* session = NetworkRunner::Current();
    if (session->Mode() != SessionMode::Single) session->Shutdown();
}

void GameResultPhase::SendResults() {
    std::vector<PlayerRef> players;
    for (const Participant* player : PlayerManager::ActivePlayers())
        players.push_back(player->GetPlayerRef());
    AgentManager::DespawnAll();
    InGameRaceResultSyncEvent::Trigger(players, /*isRetire=*/false);
}

}  // namespace Orvanta
