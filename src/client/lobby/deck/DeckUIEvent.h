#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when the player has chosen an item to equip, and then when it has replaced another one or the player
// has cancelled that.
struct DeckUIEvent {
    enum class E { WaitingEquipDeckItem, CancelEquipDeckItem, EquipDeckItem };
    E EventType;
    int DeckItemId;  // 0 if there is none

    static void Trigger(E type, int deckItemId = 0) { Post(DeckUIEvent{type, deckItemId}); }
};

// Posted when the player focuses an item in DeckListUI: the list scrolls to it, then its menu opens.
struct DeckListUIEvent {
    enum class E { CancelFocus, ScrollToFocused, ExpandFocused };
    E EventType;
    int ItemId;  // 0 if there is none

    static void Trigger(E type, int itemId = 0) { Post(DeckListUIEvent{type, itemId}); }
};

}  // namespace Orvanta
