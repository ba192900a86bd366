#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// The player has chosen an item to take into races; then which one makes way for it, or that none does.
struct DeckUIEvent {
    enum class E { WaitingEquipDeckItem, CancelEquipDeckItem, EquipDeckItem };
    E EventType;
    int DeckItemId;  // 0 is none

    static void Trigger(E type, int deckItemId = 0) { Post(DeckUIEvent{type, deckItemId}); }
};

// The item of the list that the player looks at. It comes into sight, and then its menu opens.
struct DeckListUIEvent {
    enum class E { CancelFocus, ScrollToFocused, ExpandFocused };
    E EventType;
    int ItemId;  // 0 is none

    static void Trigger(E type, int itemId = 0) { Post(DeckListUIEvent{type, itemId}); }
};

}  // namespace Orvanta
