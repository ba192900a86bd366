#include <algorithm>

#include "data/constants/GamePlayConsts.h"
#include "interfaces/GameServer.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/camera/CameraFollowerEvent.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/zone/DeadZoneEvent.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillTriggerEvent.h"

namespace Orvanta {

// The race itself. Depending on the mode, it lasts until one runner is left, a runner reaches the goal, or
// the time is up.
class RunningPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::Running; }
    Task<> Enter(NetworkRunner& runner) override;
    void Process(NetworkRunner& runner) override;
    Task<> Exit(NetworkRunner& runner) override;
    float TimeLimit() const override;
    void GoToNextPhase() override;

    void RestartTimeAttack() const;
    void RoundOver() const;  // ends the round, or the match if fewer than two players have lives left

    // Returns false in the waiting room, the test room and test plays, where players run without a time
    // limit.
    static bool IsRace() { return GameSceneManager::CurrentSceneType() == SceneType::IN_GAME; }
    static void SetRunnersControllable(bool isControllable) {
        for (OVHeroController* hero : AgentManager::AllAgents()) hero->Controllable = isControllable;
    }

    float _longestRound = 240;      // time limit in Main and FallingSky, in seconds
    float _longestWayToGoal = 600;  // time limit in Goal, in seconds
    TEMPLATE_FIELDS(_longestRound, _longestWayToGoal)
};
REGISTER_COMPONENT(RunningPhase)

Task<> RunningPhase::Enter(NetworkRunner&) {
    SetRunnersControllable(true);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::StartTimer);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::On);
    SkillTriggerEvent::Trigger(SkillTriggerEvent::E::StartCoolTime);
    if (GameSceneManager::CurrentSceneType() != SceneType::GAME_LOBBY)
        GameModeManager::Instance().StartRunningPhase();
    if (GameManager* match = GameManager::Instance->Get()) match->RoundStartTime = Time().UtcNow();
    return {};
}

Task<> RunningPhase::Exit(NetworkRunner&) {
    SetRunnersControllable(false);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::Stop);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::Off);
    return {};
}

void RunningPhase::Process(NetworkRunner& runner) {
    const GameManager* match = GameManager::Instance->Get();
    if (!runner.IsServer() || !match || !IsRace()) return;
    if (GameManager::IsTraining()) return;  // the tutorial ends the practice round
    const ModeType mode = GameModeManager::Instance().ModeType();
    const bool isOnGameServer = GameServer->Players() != nullptr;
    const bool endsWithoutPeople = mode == ModeType::TimeAttack || isOnGameServer;
    const bool areOnlyBotsLeft = std::ranges::all_of(PlayerManager::ActivePlayers(), &Participant::IsBot);
    const PlayerRef noWinner;
    if (endsWithoutPeople && areOnlyBotsLeft) return GameModeManager::Instance().EndMatch(noWinner);
    if (mode == ModeType::TimeAttack) {
        if (match->GetTimeAttackScore() >= match->TimeAttackLimit()) RestartTimeAttack();
        return;
    }
    if (CostsLives(mode) && AgentManager::AllAgents().size() < 2) RoundOver();
}

// Called when the time of a time attack is up. Resets the clock and lets all runners start again.
void RunningPhase::RestartTimeAttack() const {
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::SetTimer);
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();
    for (OVHeroController* runner : runners) runner->KillForRestart(/*isHardReset=*/true);
}

// Returns 0, which means no limit, for a time attack: Process starts it again when its time is up.
float RunningPhase::TimeLimit() const {
    if (!IsRace()) return 0;
    const ModeType mode = GameModeManager::Instance().ModeType();
    constexpr float margin = 10;  // seconds; normally GameManager ends a crown chase when its time is up
    if (mode == ModeType::CrownChaser) return DataManager::GamePlay->CrownchaserRoundTime + margin;
    if (mode == ModeType::Goal) return _longestWayToGoal;
    return mode == ModeType::TimeAttack ? 0 : _longestRound;
}

// Called when the time limit is exceeded, for example because no runner dies in a level without a dead zone.
// In a crown chase, the score decides who wins. In other modes the leader wins, but nobody wins a race to a
// goal with a single runner.
void RunningPhase::GoToNextPhase() {
    const GameModeManager& rules = GameModeManager::Instance();
    if (rules.ModeType() == ModeType::CrownChaser) return rules.EndMatchByScore();
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();  // the leader first
    if (HasGoal(rules.ModeType())) {
        const PlayerRef noWinner;
        const bool hasWinner = runners.size() >= 2;
        return rules.EndMatch(hasWinner ? runners.front()->GetPlayerRef() : noWinner);
    }
    for (OVHeroController* runner : runners)
        if (runner != runners.front()) runner->OnDead();
    RoundOver();
}

void RunningPhase::RoundOver() const {
    const OVHeroController* survivor = AgentManager::GetFirstAliveAgent();
    Participant* winner = survivor ? PlayerManager::Get(survivor->GetPlayerRef()) : nullptr;
    const PlayerRef winnerRef = winner ? winner->GetPlayerRef() : PlayerRef();
    GameManager::Instance->Get()->SetRoundWinningPlayer(winnerRef);
    // With fewer than two players left, the match is over. The ranking decides who has won, because the last
    // runners may have died in the same tick.
    if (PlayerManager::GetAlivePlayerCount() < 2) return GameModeManager::Instance().EndMatchByScore();

    for (Participant* player : PlayerManager::ActivePlayers()) player->RoundWin = player == winner;
    if (winner) winner->WinCount += 1;
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::RoundResult);
}

}  // namespace Orvanta
