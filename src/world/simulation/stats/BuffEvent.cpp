/*
 * Posts each buff change as an event, which a listening StatsStorage applies.
 */
#include "simulation/stats/BuffEvent.h"

#include "events/EventBus.h"

namespace Orvanta {

void BuffEvent::Trigger(BuffEventTypes type, Orvanta::PlayerRef player, int buffId) {
    Post(BuffEvent{type, player, buffId});
}

}  // namespace Orvanta
