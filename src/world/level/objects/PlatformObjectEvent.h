#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Posted when a runner has died. AllDead means that the only player of the race starts over from the start,
// so that the objects of the level must return to their initial state.
struct PlatformObjectEvent {
    enum class E { Dead, AllDead };
    E EventType = E::Dead;
    Orvanta::PlayerRef PlayerRef;

    static void Trigger(E type, Orvanta::PlayerRef player) { Post(PlatformObjectEvent{type, player}); }
};

}  // namespace Orvanta
