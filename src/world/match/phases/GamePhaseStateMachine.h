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
};

}  // namespace Orvanta
