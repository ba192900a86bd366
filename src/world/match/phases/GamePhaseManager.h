#pragma once

#include "match/phases/IGamePhaseManager.h"
#include "network/NetworkBehaviour.h"
#include "tasks/Task.h"

namespace Orvanta {

// The phases of a match. So far each of them only tells that it has begun.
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
    void SetCurrentRound(int round) override { CurrentRound = round; }
    void ChangeState(GamePhase phase, TickTimer timer = {}) override;
    void ChangeState(GamePhase phase, float delayInSeconds) override;
    void NextRound() override { CurrentRound += 1; }
    void ResetRounds() override { CurrentRound = 1; }
    bool IsFirstRound() const override { return CurrentRound == 1; }
    bool IsLastRound() const override;

private:
    void Spawned() override;
    void OnPhaseChange() { MoveToNextPhase(); }
    Task<> MoveToNextPhase();
};

}  // namespace Orvanta
