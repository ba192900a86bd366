#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when the player has chosen an item to equip and must choose which one it replaces (Waiting), when it
// has replaced that item (Equip), and when nothing is replaced (Cancel).
struct DeckUIEvent {
    enum class E { WaitingEquipDeckItem, CancelEquipDeckItem, EquipDeckItem };
    E EventType;
    int DeckItemId;  // 0 if there is none

    static void Trigger(E type, int deckItemId = 0) { Post(DeckUIEvent{type, deckItemId}); }
};

// Posted when the player selects an item in DeckListUI (ScrollToFocused), when the list has scrolled there
// and the item's menu opens (ExpandFocused), and when the menus close (CancelFocus).
struct DeckListUIEvent {
    enum class E { CancelFocus, ScrollToFocused, ExpandFocused };
    E EventType;
    int ItemId;  // 0 if there is none

    static void Trigger(E type, int itemId = 0) { Post(DeckListUIEvent{type, itemId}); }
};

}  // namespace Orvanta
