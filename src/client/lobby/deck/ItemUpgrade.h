#pragma once

#include "data/items/ItemData.h"
#include "simulation/deck/DeckItem.h"

// The player's items and the costs of their next levels.

namespace Orvanta {

const DeckItem* FindOwnedDeckItem(int itemId);  // null if the player doesn't own the item

// Returns the player's item. If the player doesn't own it, returns an entry without level and cards.
DeckItem FindDeckItem(int itemId);

const ItemUpgradeData* NextUpgrade(const DeckItem& item);  // null at the highest level
bool CanUpgrade(const DeckItem& item);
bool CanUpgradeAnyItem();

}  // namespace Orvanta
