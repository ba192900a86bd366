#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// A buff came to an agent or left it.
struct BuffEvent {
    enum class BuffEventTypes { Add, Remove, RemoveAll, UpdateUI };
    BuffEventTypes EventType = BuffEventTypes::Add;
    Orvanta::PlayerRef PlayerRef;
    int BuffID = 0;

    static void Trigger(BuffEventTypes type, Orvanta::PlayerRef player, int buffId = 0) {
        Post(BuffEvent{type, player, buffId});
    }
};

}  // namespace Orvanta
