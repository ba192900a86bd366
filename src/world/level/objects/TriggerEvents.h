#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// On the authority: something has come into a trigger area. Whatever has the same number reacts.
struct TriggerEvent {
    int TriggerID = 1;
};

// The player's runner has come to a place that the tutorial waits for.
struct TutorialTriggerEvent {
    int TriggerID = 1;
    int TriggerNumber = 1;
};

}  // namespace Orvanta
