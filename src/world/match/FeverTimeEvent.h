#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Only two runners are left: they get faster for the rest of the round.
struct FeverTimeEvent {
    enum class E { On, Off };
    E EventType = E::On;

    static void Trigger(E type) { Post(FeverTimeEvent{type}); }
};

}  // namespace Orvanta
