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

// The runners race until one of them is left, or until the clock or the goal ends it.
class RunningPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::Running; }
    Task<> Enter(NetworkRunner& runner) override;
    void Process(NetworkRunner& runner) override;
    Task<> Exit(NetworkRunner& runner) override;
    float LongestTime() const override;
    void GoOn() override;

    void StartOver() const;
    void RoundOver() const;

    // Elsewhere they may run for as long as they like.
    static bool IsRace() { return GameSceneManager::CurrentSceneType() == SceneType::IN_GAME; }
    static void LetGo(bool on) {
        for (OVHeroController* hero : AgentManager::AllAgents()) hero->Controllable = on;
    }

    float _longestRound = 240;      // seconds, where nothing else ends it
    float _longestWayToGoal = 600;  // seconds
    TEMPLATE_FIELDS(_longestRound, _longestWayToGoal)
};
REGISTER_COMPONENT(RunningPhase)

Task<> RunningPhase::Enter(NetworkRunner&) {
    LetGo(true);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::StartTimer);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::On);
    SkillTriggerEvent::Trigger(SkillTriggerEvent::E::StartCoolTime);
    if (GameSceneManager::CurrentSceneType() != SceneType::GAME_LOBBY)
        GameModeManager::Instance().StartRunningPhase();  // with its clock
    if (GameManager* match = GameManager::Instance->Get()) match->RoundStartTime = Time().UtcNow();
    return {};
}

Task<> RunningPhase::Exit(NetworkRunner&) {
    LetGo(false);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::Stop);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::Off);
    return {};
}

void RunningPhase::Process(NetworkRunner& runner) {
    const GameManager* match = GameManager::Instance->Get();
    if (!runner.IsServer() || !match || !IsRace()) return;
    if (GameManager::IsTraining()) return;  // it ends when all is learned
    const ModeType mode = GameModeManager::Instance().ModeType();
    if ((mode == ModeType::TimeAttack || GameServer->Players()) &&
        std::ranges::all_of(PlayerManager::ActivePlayers(), &Participant::IsBot))
        return GameModeManager::Instance().EndMatch({});  // bots would go on for long on an empty server
    if (mode == ModeType::TimeAttack) {
        if (match->GetTimeAttackScore() >= match->TimeAttackLimit()) StartOver();
        return;
    }
    if (CostsLives(mode) && AgentManager::AllAgents().size() < 2) RoundOver();
}

// The time is up: all begin at the start again, and so does the clock.
void RunningPhase::StartOver() const {
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::SetTimer);
    const std::vector<OVHeroController*> all = AgentManager::AllAgents();
    for (OVHeroController* hero : all) hero->OnDeathWanted(true);
}

// Whoever runs against the clock may take their time.
float RunningPhase::LongestTime() const {
    if (!IsRace()) return 0;
    const ModeType mode = GameModeManager::Instance().ModeType();
    if (mode == ModeType::CrownChaser) return DataManager::GamePlay->CrownchaserRoundTime + 10;
    if (mode == ModeType::Goal) return _longestWayToGoal;
    return mode == ModeType::TimeAttack ? 0 : _longestRound;
}

// In a level without a dead zone nobody may ever be out. Then the leader has won, but nobody who runs to a goal alone.
void RunningPhase::GoOn() {
    const GameModeManager& rules = GameModeManager::Instance();
    if (rules.ModeType() == ModeType::CrownChaser) return rules.EndMatchByScore();
    const std::vector<OVHeroController*> all = AgentManager::AllAgents();
    if (HasGoal(rules.ModeType()))
        return rules.EndMatch(all.size() < 2 ? PlayerRef() : all.front()->GetPlayerRef());
    for (OVHeroController* hero : all)
        if (hero != all.front()) hero->OnDead();
    RoundOver();
}

void RunningPhase::RoundOver() const {
    const OVHeroController* left = AgentManager::GetFirstAliveAgent();
    Participant* winner = left ? PlayerManager::Get(left->GetPlayerRef()) : nullptr;
    const PlayerRef winnerRef = winner ? winner->GetPlayerRef() : PlayerRef();
    GameManager::Instance->Get()->SetRoundWinningPlayer(winnerRef);
    // Also if the last ones fell at once: then who was ahead of them has won.
    if (PlayerManager::GetAlivePlayerCount() < 2) return GameModeManager::Instance().EndMatchByScore();

    for (Participant* player : PlayerManager::ActivePlayers()) player->RoundWin = player == winner;
    if (winner) winner->WinCount += 1;
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::RoundResult);
}

}  // namespace Orvanta
