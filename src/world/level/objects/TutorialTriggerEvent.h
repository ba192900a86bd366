#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// The player's runner has come to a place that the tutorial waits for.
struct TutorialTriggerEvent {
    int TriggerID = 1;
    int TriggerNumber = 1;
};

}  // namespace Orvanta
