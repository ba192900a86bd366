#pragma once

#include "match/phases/GamePhase.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Takes a match from phase to phase. Only the authority's requests count; all peers follow them.
class IGamePhaseManager {
public:
    virtual ~IGamePhaseManager() = default;

    virtual bool IsValid() const = 0;
    virtual GamePhase CurrentPhase() const = 0;
    virtual int GetCurrentRound() const = 0;
    virtual void ChangeState(GamePhase phase, TickTimer timer = {}) = 0;
    virtual void ChangeState(GamePhase phase, float delayInSeconds) = 0;
    virtual void NextRound() = 0;
    virtual bool IsFirstRound() const = 0;
    virtual bool IsLastRound() const = 0;
    // Of a match that is decided, on a peer whose host has gone.
    virtual void ShowResult() = 0;
};

}  // namespace Orvanta
