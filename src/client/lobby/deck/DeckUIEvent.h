#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted while the player replaces an equipped item.
struct DeckUIEvent {
    enum class E {
        WaitingEquipDeckItem,  // the player has chosen a new item, and must now choose which one it replaces
        CancelEquipDeckItem,   // no item is replaced
        EquipDeckItem,         // the new item has replaced another one
    };
    E EventType;
    int DeckItemId;  // 0 if there is none

    static void Trigger(E type, int deckItemId = 0) { Post(DeckUIEvent{type, deckItemId}); }
};

// Posted when the player opens or closes the menu of an item on the deck screen.
struct DeckListUIEvent {
    enum class E {
        CancelFocus,      // all menus close
        ScrollToFocused,  // DeckListUI scrolls to the item, then triggers ExpandFocused
        ExpandFocused,    // the item's menu opens
    };
    E EventType;
    int ItemId;  // 0 if there is none

    static void Trigger(E type, int itemId = 0) { Post(DeckListUIEvent{type, itemId}); }
};

}  // namespace Orvanta
