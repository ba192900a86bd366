#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Shows or hides the button with which the local player restarts at a save point.
struct SavePointEvent {
    enum class E { SavePointButtonOn, SavePointButtonOff };
    E EventType = E::SavePointButtonOff;

    static void Trigger(E type) { Post(SavePointEvent{type}); }
};

}  // namespace Orvanta
