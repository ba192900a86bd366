#pragma once

#include "data/items/ItemData.h"
#include "simulation/deck/DeckItem.h"

// An item as the player has it, what its next level costs, and whether there is enough for it.

namespace Orvanta {

DeckItem FindDeckItem(int itemId);  // the player's, or as somebody sees it who hasn't got it yet

const ItemUpgradeData* NextUpgrade(const DeckItem& item);  // none at its highest level
bool CanUpgrade(const DeckItem& item);
bool CanUpgradeAnyItem();

}  // namespace Orvanta
