/*
 * Wraps the given phase in an event and posts it.
 */
#include "match/phases/GamePhaseChangedEvent.h"

#include "events/EventBus.h"

namespace Orvanta {

void GamePhaseChangedEvent::Trigger(GamePhase phase) {
    Post(GamePhaseChangedEvent{phase});
}

}  // namespace Orvanta
