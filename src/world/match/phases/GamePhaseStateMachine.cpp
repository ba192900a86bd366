/*
 * Waits one frame, then stores the session and announces the phase.
 */
#include "match/phases/GamePhaseStateMachine.h"

#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkRunner.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> GamePhaseStateMachine::Enter(NetworkRunner& runner) {
    // Becomes null if the runner is destroyed during the wait.
    const Ref<NetworkRunner> session = &runner;
    co_await NextFrame();
    _runner = session;
    GamePhaseChangedEvent::Trigger(GamePhase());
}

}  // namespace Orvanta
