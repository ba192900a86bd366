#pragma once

#include "match/phases/GamePhase.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

class NetworkRunner;

// The base class of components that implement a phase of the match, on every peer. Phases in which nothing
// happens, such as Loading, have no component.
class GamePhaseStateMachine : public Component {
public:
    virtual Orvanta::GamePhase GamePhase() const = 0;
    virtual Task<> Enter(NetworkRunner& /*runner*/) { return {}; }
    virtual void Process(NetworkRunner& /*runner*/) {}  // called in each tick after Enter has ended
    virtual Task<> Exit(NetworkRunner& /*runner*/) { return {}; }

    // Returns the time limit of the phase in seconds; 0 means none.
    virtual float TimeLimit() const { return 60; }
    // Called on the authority when the time limit is exceeded. Must start the next phase, so that the match
    // goes on even if an error keeps this phase from ending.
    virtual void GoToNextPhase() = 0;
};

}  // namespace Orvanta
