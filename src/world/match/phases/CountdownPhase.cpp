#include <nlohmann/json.hpp>

#include "data/constants/GamePlayConsts.h"
#include "interfaces/Controls.h"
#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/camera/CameraFollowerEvent.h"
#include "match/countdown/CountdownSyncEvent.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The phase before each round, in which the runners stand at the start. Shows the winner of the previous
// round, if there was one, and then the countdown.
class CountdownPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::Countdown; }
    Task<> Enter(NetworkRunner& runner) override;
    Task<> Exit(NetworkRunner&) override {
        DirectionGuideUIEvent::Trigger();
        return {};
    }
    void GoToNextPhase() override { OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running); }

    static void EliminatePlayersWithoutRunner();
    Task<> ShowLastWinner();
    void ShowGoalOrTimer();
    Task<> LookAtGoal();

    float _uiExitTime = 2;  // seconds for which the winner of the last round is shown
    TEMPLATE_FIELDS(_uiExitTime)
    CancelSource _countdownTokenSource;  // cancels LookAtGoal
};
REGISTER_COMPONENT(CountdownPhase)

// Players without lives only watch, so they get no controls.
static void ShowOrHideControls() {
    const Participant* localPlayer = PlayerManager::Local();
    const bool canRun = localPlayer && localPlayer->Life > 0;
    if (canRun)
        Controls->Show();
    else
        Controls->Hide();
}

Task<> CountdownPhase::Enter(NetworkRunner& runner) {
    const Ref<NetworkRunner> session = &runner;
    if (session->IsServer()) EliminatePlayersWithoutRunner();
    // The text for the last death of the previous round may still be shown.
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::HideAll);
    CameraFollowerEvent::Trigger(CameraFollowerEvent::E::Ready);
    Sounds->Play(*LevelSpawner::Music, SameClipPlayType::Skip);
    AgentManager::StandStill();
    if (OV::GamePhaseManager->Get()->IsFirstRound())
        TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    else
        co_await ShowLastWinner();
    if (HasEnded(session)) co_return;
    CountdownSyncEvent::Trigger();  // reports that this peer is ready for the countdown
    ShowOrHideControls();
    ShowGoalOrTimer();
}

void CountdownPhase::ShowGoalOrTimer() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    if (HasGoal(mode) && !GameManager::IsTraining())
        LookAtGoal();
    else if (mode == ModeType::CrownChaser)
        RoundTimerUIEvent::Trigger(
            RoundTimerUIEvent::E::SetTimer, DataManager::GamePlay->CrownchaserRoundTime);
}

// Takes all lives from the players who have no runner when the countdown begins. They can't lose a life in
// this round, so the match might never end if they kept their lives.
void CountdownPhase::EliminatePlayersWithoutRunner() {
    if (!IsBattleRun(GameModeManager::Instance().ModeType())) return;
    for (Participant* player : PlayerManager::ActivePlayers())
        if (!AgentManager::Get(player->GetPlayerRef())) player->Eliminate();
}

Task<> CountdownPhase::ShowLastWinner() {
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        if (!player->RoundWin) continue;
        Screens->Open(
            "InGameRoundResultUI", {{"player", player->GetPlayerRef().Id()}, {"seconds", _uiExitTime}});
        break;
    }
    co_await Delay(_uiExitTime);  // also if there was no winner to show
}

// Points the camera at the goal for some seconds, and then at the runner again.
Task<> CountdownPhase::LookAtGoal() {
    using enum PersonalCameraTargetChangeEvent::CameraTarget;
    _countdownTokenSource.Cancel();  // a call for an earlier countdown may still be waiting
    _countdownTokenSource = {};
    PersonalCameraTargetChangeEvent::Trigger(GoalArea);
    co_await Delay(DataManager::GamePlay->PuzzleZoomInDuration, _countdownTokenSource.Token());
    PersonalCameraTargetChangeEvent::Trigger(Agent);
}

}  // namespace Orvanta
