#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// `Dead` is posted when a runner has died. Some objects that have vanished then return. `AllDead` is posted
// when the only player of a race starts over from the start of the map. The objects of the level then return
// to their initial state.
struct PlatformObjectEvent {
    enum class E { Dead, AllDead };
    E EventType = E::Dead;
    Orvanta::PlayerRef PlayerRef;

    static void Trigger(E type, Orvanta::PlayerRef player) { Post(PlatformObjectEvent{type, player}); }
};

}  // namespace Orvanta
