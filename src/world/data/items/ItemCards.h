#pragma once

#include "data/items/ItemData.h"

namespace Orvanta {

// Returns the number of cards that it costs to upgrade the item from this level to the highest one.
inline int CardsToHighestLevel(int itemId, int level) {
    const auto* upgrades = DataManager::ItemUpgradeData.Find(DataManager::Items[itemId].RarityType);
    if (!upgrades) return 0;
    int cardCount = 0;
    const ItemUpgradeData* upgrade = upgrades->Find(level);
    while (upgrade) {
        cardCount += upgrade->CardCost;
        ++level;
        upgrade = upgrades->Find(level);
    }
    return cardCount;
}

}  // namespace Orvanta
