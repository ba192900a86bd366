#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;

// Posted when a runner gets an item, when the item is ready to be used, and when the runner uses it.
struct ItemManagerEvent {
    enum class E {
        Acquire,            // a random item
        AcquireStaticItem,  // the item ItemID
        Ready,
        Use,
        DebugAcquire,  // the item ItemID, for a test; isn't counted as coming from an item box
    };
    E EventType = E::Acquire;
    static constexpr int None = -1;

    int ItemID = None;
    int ItemLevel = 1;
    int ItemCount = None;  // only needed for Use: how many uses were left
    Orvanta::PlayerRef PlayerRef;

    static void Trigger(E type, int itemId, int itemLevel, int itemCount, Orvanta::PlayerRef player) {
        Post(ItemManagerEvent{type, itemId, itemLevel, itemCount, player});
    }
    // Posts an event without an ItemID. For example, Acquire needs none, because the runner gets a random
    // item.
    static void Trigger(E type, Orvanta::PlayerRef player) {
        Post(ItemManagerEvent{.EventType = type, .PlayerRef = player});
    }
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
