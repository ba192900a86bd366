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

// Shows the winner in a close-up and in slow motion, when the match is decided.
class POTGPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::POTG; }
    Task<> Enter(NetworkRunner& runner) override;
    Task<> Exit(NetworkRunner& runner) override;
    float TimeLimit() const override { return 2 * _potgTime; }
    void GoToNextPhase() override { OV::GamePhaseManager->Get()->ChangeState(GamePhase::GameResult); }

    float _potgTime = 3;  // seconds of real time
    float _slowMotion = 0.01f;
    TEMPLATE_FIELDS(_potgTime, _slowMotion)
};
REGISTER_COMPONENT(POTGPhase)

Task<> POTGPhase::Enter(NetworkRunner&) {
    ClearHud();
    const GameManager* match = GameManager::Instance->Get();
    const PlayerRef winner = match ? match->RoundWinningPlayer() : PlayerRef();
    RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Win, winner);

    OVHeroController* runner = AgentManager::Get(winner);
    const ModeType mode = GameModeManager::Instance().ModeType();
    const bool hasCloseUp = runner && mode != ModeType::CrownChaser;
    // On the authority, OVGoalArea has just started this sound, so the call has no effect there.
    if (HasGoal(mode)) Sounds->Play(SoundName::Goal, SameClipPlayType::Skip);
    if (hasCloseUp) {
        CameraPOTGEvent::Trigger(CameraPOTGEvent::E::On, runner->Object().Position(), winner);
        runner->CancelWire(/*releaseWire=*/false);
        runner->NetworkCC().Velocity = Vector3();
        // Slow motion doesn't affect ticks, so without this the runner would run on.
        runner->NetworkCC().IsForcedMovement = true;
        runner->Celebrate();
        for (OVHeroController* other : AgentManager::AllAgents())
            if (other != runner) other->HideInCloseUp();
        Screens->Open("InGameOutroUI", {{"player", winner.Id()}});
        Time().Scale = _slowMotion;
    }
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::GameResult, hasCloseUp ? _potgTime : 0);
    return {};
}

Task<> POTGPhase::Exit(NetworkRunner&) {
    Sounds->StopAll();
    Screens->Close("InGameOutroUI");
    NetResume();
    return {};
}

}  // namespace Orvanta
