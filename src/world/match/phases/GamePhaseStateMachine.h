#pragma once

#include "match/phases/GamePhase.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

class NetworkRunner;

// What a match does in one of its phases, on every peer. Those that do nothing by themselves have none.
class GamePhaseStateMachine : public Component {
public:
    virtual Orvanta::GamePhase GamePhase() const = 0;
    virtual Task<> Enter(NetworkRunner& /*runner*/) { return {}; }
    virtual void Process(NetworkRunner& /*runner*/) {}  // each tick from the end of Enter on
    virtual Task<> Exit(NetworkRunner& /*runner*/) { return {}; }

    // What fails in a phase must not keep the match in it. So the authority waits only so many seconds for it to lead on by
    // itself, and then does this.
    virtual float LongestTime() const { return 60; }  // 0 is for ever
    virtual void GoOn() = 0;
};

}  // namespace Orvanta
