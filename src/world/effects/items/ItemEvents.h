#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;

// What happens to the power-ups of a player's runner.
struct ItemManagerEvent {
    enum class E {
        Acquire,            // any
        AcquireStaticItem,  // this one
        Ready,
        Use,
        DebugAcquire,  // this one, to try it
    };
    E EventType = E::Acquire;
    int ItemID = -1;
    int ItemLevel = 1;
    int ItemCount = -1;
    Orvanta::PlayerRef PlayerRef;

    static void Trigger(E type, int itemId, int itemLevel, int itemCount, Orvanta::PlayerRef player) {
        Post(ItemManagerEvent{type, itemId, itemLevel, itemCount, player});
    }
    static void Trigger(E type, Orvanta::PlayerRef player) { Trigger(type, -1, 1, -1, player); }
};

// An item's effects are to appear where its owner is.
struct ItemObjectEvent {
    int ItemID = 0;
    int ItemLevel = 1;
    PlayerRef Owner;
    GameObject* Origin = nullptr;

    static void Trigger(int itemId, int itemLevel, PlayerRef owner, GameObject& origin) {
        Post(ItemObjectEvent{itemId, itemLevel, owner, &origin});
    }
};

}  // namespace Orvanta
