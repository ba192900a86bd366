#pragma once

#include "match/phases/GamePhase.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

class NetworkRunner;

// What a match does in one of its phases, on every peer.
class GamePhaseStateMachine : public Component {
public:
    virtual Orvanta::GamePhase GamePhase() const = 0;
    // Tells everybody that the phase has begun, a frame later. Phases that do more await it first.
    virtual Task<> Enter(NetworkRunner& runner);
    virtual void Process() = 0;  // each tick
    virtual Task<> Exit() = 0;

protected:
    Ref<NetworkRunner> _runner;
};

}  // namespace Orvanta
