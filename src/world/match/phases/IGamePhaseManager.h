#pragma once

#include "match/phases/GamePhase.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Leads a match through its phases, on all peers. Only the authority can change the phase: on clients,
// ChangeState does nothing.
class IGamePhaseManager {
public:
    virtual ~IGamePhaseManager() = default;

    virtual bool IsValid() const = 0;
    virtual GamePhase CurrentPhase() const = 0;
    virtual int GetCurrentRound() const = 0;
    virtual void ChangeState(GamePhase phase, TickTimer timer = {}) = 0;
    virtual void ChangeStateAfter(float seconds, GamePhase phase) = 0;
    virtual void NextRound() = 0;
    virtual bool IsFirstRound() const = 0;
    virtual bool IsLastRound() const = 0;
    // Enters the phase GameResult on this peer only. Called if the session ends after the match was decided,
    // because the authority can't change the phase any more.
    virtual void EnterResultPhase() = 0;
};

}  // namespace Orvanta
