#pragma once

#include "data/items/ItemData.h"
#include "simulation/deck/DeckItem.h"

// What the next level of an item costs, and whether the player has that.

namespace Orvanta {

const ItemUpgradeData* NextUpgrade(const DeckItem& item);  // none at its highest level
bool CanUpgrade(const DeckItem& item);
bool CanUpgradeAnyItem();

}  // namespace Orvanta
