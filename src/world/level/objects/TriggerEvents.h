#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted on the authority when something enters a trigger area. The fans (see Windmill) with the same
// TriggerID then blow.
struct TriggerEvent {
    int TriggerID = 1;
};

// Posted when the local player's runner enters a TutorialTrigger.
struct TutorialTriggerEvent {
    int TriggerID = 1;
    int TriggerNumber = 1;
};

}  // namespace Orvanta
