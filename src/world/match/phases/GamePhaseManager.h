#pragma once

#include "match/phases/IGamePhaseManager.h"
#include "network/NetworkBehaviour.h"
#include "tasks/Task.h"

namespace Orvanta {

class GamePhaseStateMachine;

// Takes a match from phase to phase. The authority says what comes next and from which tick on; every peer leaves its
// phase and enters the next one, one change after the other. What the phases do is up to the other components of its
// object.
class GamePhaseManager final : public NetworkBehaviour, public IGamePhaseManager {
public:
    struct PhaseChangeStruct {
        GamePhase PrevPhase = GamePhase::None;
        GamePhase NextPhase = GamePhase::Introduction;
        TickTimer Timer;  // until then it is still the one before
    };
    Replicated<PhaseChangeStruct> PhaseChangeData{this, "PhaseChangeData", &GamePhaseManager::OnPhaseChange};
    Replicated<int> CurrentRound{this, "CurrentRound"};

    bool IsValid() const override { return NetworkBehaviour::IsValid(); }
    GamePhase CurrentPhase() const override;
    int GetCurrentRound() const override { return CurrentRound; }
    void ChangeState(GamePhase phase, TickTimer timer = {}) override;
    void ChangeState(GamePhase phase, float delayInSeconds) override;
    void NextRound() override { CurrentRound += 1; }
    bool IsFirstRound() const override { return CurrentRound == 1; }
    bool IsLastRound() const override;
    void ShowResult() override;

private:
    void Spawned() override;
    void Tick() override;
    void OnPhaseChange();
    Task<> MoveToNextPhase();
    GamePhase PhaseToEnter() const;
    Task<> Enter(GamePhase next);
    void GoOnAnyway();
    GamePhaseStateMachine* StateOf(GamePhase phase) const;

    std::vector<GamePhaseStateMachine*> _states;
    GamePhase _entered = GamePhase::Introduction;  // on this peer
    bool _isMoving = false;                        // from there to another one
    TickTimer _patience;                           // of the authority, with the phase that it is in
};

}  // namespace Orvanta
