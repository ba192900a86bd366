#pragma once

#include <optional>

#include "match/phases/IGamePhaseManager.h"
#include "network/NetworkBehaviour.h"
#include "tasks/Task.h"

namespace Orvanta {

class GamePhaseStateMachine;

// Leads a match through its phases. The authority replicates the next phase and the tick at which it starts;
// then every peer leaves its current phase and enters the next one. The GamePhaseStateMachine components of
// the same object implement the phases.
class GamePhaseManager final : public NetworkBehaviour, public IGamePhaseManager {
public:
    struct PhaseChangeStruct {
        GamePhase PrevPhase = GamePhase::None;
        GamePhase NextPhase = GamePhase::Introduction;
        TickTimer Timer;  // PrevPhase lasts until this has expired
    };
    Replicated<PhaseChangeStruct> PhaseChangeData{this, "PhaseChangeData", &GamePhaseManager::OnPhaseChange};
    Replicated<int> CurrentRound{this, "CurrentRound", &GamePhaseManager::OnPhaseChange};

    bool IsValid() const override { return NetworkBehaviour::IsValid(); }
    GamePhase CurrentPhase() const override;
    int GetCurrentRound() const override { return CurrentRound; }
    void ChangeState(GamePhase phase, TickTimer timer = {}) override;
    void ChangeStateAfter(float seconds, GamePhase phase) override;
    void NextRound() override { CurrentRound += 1; }
    bool IsFirstRound() const override { return CurrentRound == 1; }
    bool IsLastRound() const override;
    void EnterResultPhase() override;

private:
    void Spawned() override;
    void Tick() override;
    void OnPhaseChange();
    // Returns true from the request for another phase until this peer has entered that phase.
    bool IsChangeRequested() const {
        return PhaseChangeData->NextPhase != _enteredPhase || IsInEarlierRound();
    }
    // Returns true if this peer has received nothing between two rounds, and so is still in the earlier one.
    bool IsInEarlierRound() const {
        const auto isPartOfRound = [](GamePhase phase) {
            return phase == GamePhase::Countdown || phase == GamePhase::Running;
        };
        return isPartOfRound(_enteredPhase) && isPartOfRound(PhaseChangeData->NextPhase) &&
               _enteredRound != CurrentRound;
    }
    Task<> MoveToNextPhase();
    std::optional<GamePhase> PhaseToEnter() const;
    Task<> EnterPhase(GamePhase next);
    void EndOverduePhase();
    GamePhaseStateMachine* FindPhase(GamePhase phase) const;

    std::vector<GamePhaseStateMachine*> _phases;
    GamePhase _enteredPhase = GamePhase::Introduction;  // the phase that this peer has entered last
    int _enteredRound = 0;                              // the round in which it has entered that phase
    bool _isChangingPhase = false;                      // true while MoveToNextPhase runs
    TickTimer _timeLimit;                               // of the phase; runs only on the authority
};

}  // namespace Orvanta
