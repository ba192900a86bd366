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
    void GoToNextPhase() override { EndOverdueRound(); }

    void RestartTimeAttack() const;
    void EndOverdueRound() const;
    void RoundOver() const;  // ends the round, or the match if fewer than two players have lives left

    // Returns true in a race. In the waiting room, in the test room and in test plays, players run without a
    // time limit instead.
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
    const bool isInWaitingRoom = GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY;
    if (!isInWaitingRoom) GameModeManager::Instance().StartRunningPhase();
    if (GameManager* match = GameManager::Instance->Get()) match->RoundStartTime = Time().UtcNow();
    return {};
}

Task<> RunningPhase::Exit(NetworkRunner&) {
    SetRunnersControllable(false);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::Stop);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::Off);
    return {};
}

// Returns true if only bots are left in a time attack, or in a match on a game server. In other matches, the
// bots go on to the end.
static bool IsMatchAbandoned() {
    const bool isTimeAttack = GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
    const bool isOnGameServer = GameServer->Players() != nullptr;
    const bool areOnlyBotsLeft = std::ranges::all_of(PlayerManager::ActivePlayers(), &Participant::IsBot);
    return areOnlyBotsLeft && (isTimeAttack || isOnGameServer);
}

// Ends the round or the match when it is over. Restarts a time attack whose time is up.
void RunningPhase::Process(NetworkRunner& runner) {
    const GameManager* match = GameManager::Instance->Get();
    if (!runner.IsServer() || !match || !IsRace()) return;
    if (GameManager::IsTraining()) return;  // the tutorial ends the practice round
    const PlayerRef noWinner;
    if (IsMatchAbandoned()) return GameModeManager::Instance().EndMatch(noWinner);
    const ModeType mode = GameModeManager::Instance().ModeType();
    if (mode == ModeType::TimeAttack) {
        const float elapsedSeconds = match->GetTimeAttackScore();
        if (elapsedSeconds >= match->TimeAttackLimit()) RestartTimeAttack();
        return;
    }
    // In a battle run, the round ends when only one runner is left. In other modes, a single runner goes on.
    const bool isRoundDecided = IsBattleRun(mode) && AgentManager::AllAgents().size() < 2;
    if (isRoundDecided) RoundOver();
}

// Called when the time of a time attack is up. Resets the clock and lets all runners start again.
void RunningPhase::RestartTimeAttack() const {
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::SetTimer);
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();
    for (OVHeroController* runner : runners) runner->KillForRestart(/*isHardReset=*/true);
}

// Returns the time limit in seconds; 0 means none. A time attack has none, because Process restarts it when
// its time is up. The practice round of the tutorial has none either, so that new players can take their
// time.
float RunningPhase::TimeLimit() const {
    if (!IsRace() || GameManager::IsTraining()) return 0;
    const ModeType mode = GameModeManager::Instance().ModeType();
    constexpr float margin = 10;  // seconds; normally GameManager ends a crown chase when its time is up
    if (mode == ModeType::CrownChaser) return DataManager::GamePlay->CrownchaserRoundTime + margin;
    if (mode == ModeType::Goal) return _longestWayToGoal;
    return mode == ModeType::TimeAttack ? 0 : _longestRound;
}

// Called when the time limit is exceeded, for example because no runner dies. The leader wins or, in a crown
// chase, the player with the highest score.
void RunningPhase::EndOverdueRound() const {
    const GameModeManager& rules = GameModeManager::Instance();
    if (rules.ModeType() == ModeType::CrownChaser) return rules.EndMatchByRanking();
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();  // the leader first
    if (HasGoal(rules.ModeType())) {
        const PlayerRef noWinner;
        const bool hasWinner = runners.size() >= 2;  // a runner who is alone must reach the goal to win
        return rules.EndMatch(hasWinner ? runners.front()->GetPlayerRef() : noWinner);
    }
    // The last runner wins the round, so kill all except the leader.
    for (OVHeroController* runner : runners)
        if (runner != runners.front()) runner->OnDead();
    RoundOver();
}

void RunningPhase::RoundOver() const {
    const OVHeroController* survivor = AgentManager::GetFirstAliveAgent();
    Participant* winner = survivor ? PlayerManager::Get(survivor->GetPlayerRef()) : nullptr;
    const PlayerRef winnerRef = winner ? winner->GetPlayerRef() : PlayerRef();
    GameManager::Instance->Get()->SetRoundWinningPlayer(winnerRef);
    const int playersWithLives = PlayerManager::GetAlivePlayerCount();
    const bool isMatchOver = playersWithLives < 2;
    // The ranking decides who has won the match, because the last runners may have died in the same tick.
    if (isMatchOver) return GameModeManager::Instance().EndMatchByRanking();

    for (Participant* player : PlayerManager::ActivePlayers()) player->RoundWin = player == winner;
    if (winner) winner->WinCount += 1;
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::RoundResult);
}

}  // namespace Orvanta
