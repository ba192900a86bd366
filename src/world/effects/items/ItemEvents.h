#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;

// Posted when a runner gets or uses an item (a power-up), or can use it from now on.
struct ItemManagerEvent {
    enum class E {
        Acquire,            // a random item
        AcquireStaticItem,  // the item ItemID
        Ready,
        Use,
        DebugAcquire,  // the item ItemID, for a test; isn't counted as coming from an item box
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

// Asks for the effects of an item to be spawned at the object that uses it.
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
