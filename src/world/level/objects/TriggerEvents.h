#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted on the authority when something enters a trigger area. Sets off the fans (see Windmill) that react
// to this TriggerID.
struct TriggerEvent {
    int TriggerID = 1;
};

// Posted when the local player's runner enters a TutorialTrigger.
struct TutorialTriggerEvent {
    int TriggerID = 1;      // not used by the tutorial
    int TriggerNumber = 1;  // identifies the TutorialTrigger in its level
};

}  // namespace Orvanta
