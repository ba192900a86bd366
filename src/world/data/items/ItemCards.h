#pragma once

#include "data/items/ItemData.h"

namespace Orvanta {

// That all upgrades of an item from this level on take together; none at its highest.
inline int CardsToHighestLevel(int itemId, int level) {
    int cards = 0;
    if (const auto* upgrades = DataManager::ItemUpgradeData.Find(DataManager::Items[itemId].RarityType))
        while (const ItemUpgradeData* next = upgrades->Find(level++)) cards += next->CardCost;
    return cards;
}

}  // namespace Orvanta
