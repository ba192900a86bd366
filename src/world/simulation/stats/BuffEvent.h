#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Posted when a buff is added to an agent or removed from it. UpdateUI isn't used.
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
