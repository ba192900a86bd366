#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when only two runners of a battle run are left. Their speed is boosted until the round ends.
struct FeverTimeEvent {
    enum class E { On, Off };
    E EventType = E::On;

    static void Trigger(E type) { Post(FeverTimeEvent{type}); }
};

}  // namespace Orvanta
