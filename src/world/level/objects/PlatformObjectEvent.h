#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// What the objects of a level hear of deaths: some begin anew.
struct PlatformObjectEvent {
    enum class E { Dead, AllDead };
    E EventType = E::Dead;
    Orvanta::PlayerRef PlayerRef;

    static void Trigger(E type, Orvanta::PlayerRef player) { Post(PlatformObjectEvent{type, player}); }
};

}  // namespace Orvanta
