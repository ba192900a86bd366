#pragma once

#include "data/items/ItemData.h"

namespace Orvanta {

// Returns the number of cards that all upgrades from this level to the highest one cost together.
inline int CardsToHighestLevel(int itemId, int level) {
    int cards = 0;
    if (const auto* upgrades = DataManager::ItemUpgradeData.Find(DataManager::Items[itemId].RarityType))
        while (const ItemUpgradeData* next = upgrades->Find(level++)) cards += next->CardCost;
    return cards;
}

}  // namespace Orvanta
