#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when this peer is ready for the countdown of a round.
struct CountdownSyncEvent {
    static void Trigger() { Post(CountdownSyncEvent{}); }
};

}  // namespace Orvanta
