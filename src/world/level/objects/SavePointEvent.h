#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// This peer's own player has a save point to go on from, or has it no more.
struct SavePointEvent {
    enum class E { SavePointButtonOn, SavePointButtonOff };
    E EventType = E::SavePointButtonOff;

    static void Trigger(E type) { Post(SavePointEvent{type}); }
};

}  // namespace Orvanta
