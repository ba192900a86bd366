#include <nlohmann/json.hpp>

#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/NetPause.h"
#include "match/camera/CameraPOTGEvent.h"
#include "match/hud/ClearHud.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// The "play of the game": shows the winner in a close-up and in slow motion, when the match is decided.
class POTGPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::POTG; }
    Task<> Enter(NetworkRunner& runner) override;
    Task<> Exit(NetworkRunner& runner) override;
    float TimeLimit() const override { return 2 * _potgTime; }  // normally it takes only _potgTime
    void GoToNextPhase() override { OV::GamePhaseManager->Get()->ChangeState(GamePhase::GameResult); }
    void ShowCloseUp(OVHeroController& winner) const;

    float _potgTime = 3;        // length of the close-up, in seconds of real time
    float _slowMotion = 0.01f;  // speed of the game's clock during the close-up; 1 is normal
    TEMPLATE_FIELDS(_potgTime, _slowMotion)
};
REGISTER_COMPONENT(POTGPhase)

// Shows the close-up of the winner and then the result. A crown chase has no close-up.
Task<> POTGPhase::Enter(NetworkRunner&) {
    ClearHud();
    const GameManager* match = GameManager::Instance->Get();
    const PlayerRef winningPlayer = match ? match->RoundWinningPlayer() : PlayerRef();
    RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Win, winningPlayer);

    OVHeroController* winner = AgentManager::Get(winningPlayer);
    const ModeType mode = GameModeManager::Instance().ModeType();
    const bool hasCloseUp = winner && mode != ModeType::CrownChaser;
    // On the authority, OVGoalArea has already started this sound. With Skip, it isn't played twice there.
    if (HasGoal(mode)) Sounds->Play(SoundName::Goal, SameClipPlayType::Skip);
    if (hasCloseUp) ShowCloseUp(*winner);
    const float closeUpSeconds = hasCloseUp ? _potgTime : 0;
    OV::GamePhaseManager->Get()->ChangeStateAfter(closeUpSeconds, GamePhase::GameResult);
    return {};
}

// Keeps the runner in place. Otherwise the runner would move on at full speed, because slow motion doesn't
// affect ticks.
static void Freeze(OVHeroController& runner) {
    runner.CancelWire();
    runner.NetworkCC().Velocity = Vector3();
    runner.NetworkCC().IsForcedMovement = true;  // gravity and input can't change the velocity
}

void POTGPhase::ShowCloseUp(OVHeroController& winner) const {
    const PlayerRef winningPlayer = winner.GetPlayerRef();
    CameraPOTGEvent::Trigger(CameraPOTGEvent::E::On, winner.Object().Position(), winningPlayer);
    Freeze(winner);
    winner.Celebrate();
    for (OVHeroController* runner : AgentManager::AllAgents())
        if (runner != &winner) runner->HideInCloseUp();
    Screens->Open("InGameOutroUI", {{"player", winningPlayer.Id()}});
    Time().Scale = _slowMotion;
}

Task<> POTGPhase::Exit(NetworkRunner&) {
    Sounds->StopAll();
    Screens->Close("InGameOutroUI");
    NetResume();
    return {};
}

}  // namespace Orvanta
