#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// This peer is ready to count down.
struct CountdownSyncEvent {
    static void Trigger() { Post(CountdownSyncEvent{}); }
};

}  // namespace Orvanta
