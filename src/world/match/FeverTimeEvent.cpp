/*
 * Posts a fever time event of the given type.
 */
#include "match/FeverTimeEvent.h"

#include "events/EventBus.h"

namespace Orvanta {

void FeverTimeEvent::Trigger(E type) {
    Post(FeverTimeEvent{type});
}

}  // namespace Orvanta
