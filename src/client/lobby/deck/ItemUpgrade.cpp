/*
 * Looks up the player's items and decides which of them can be upgraded. CanUpgrade builds on
 * NextUpgrade, so an item without a further level can't be upgraded, whatever the player owns.
 */
#include "lobby/deck/ItemUpgrade.h"

#include <algorithm>

#include "account/UserDataManager.h"

namespace Orvanta {

const DeckItem* FindOwnedDeckItem(int itemId) {
    const std::vector<DeckItem>& ownedItems = UserDataManager::Instance().UserData.OwnedDeckItems;
    const auto item = std::ranges::find(ownedItems, itemId, &DeckItem::ItemId);
    // Points into OwnedDeckItems, so the result is valid only until that vector changes.
    // FindDeckItem returns a copy instead.
    return item == ownedItems.end() ? nullptr : &*item;
}

DeckItem FindDeckItem(int itemId) {
    if (const DeckItem* ownedItem = FindOwnedDeckItem(itemId)) return *ownedItem;
    const ItemData& data = DataManager::Items[itemId];
    return {.ItemId = itemId,
        .RarityType = data.RarityType,
        .ItemType = data.ItemType,
        .UnlockLevel = data.UnlockAccountLevel};
}

// ItemUpgradeData lists the upgrades by the item's rarity, then by the level from which the upgrade starts.
const ItemUpgradeData* NextUpgrade(const DeckItem& item) {
    const auto* upgrades = DataManager::ItemUpgradeData.Find(DataManager::Items[item.ItemId].RarityType);
    return upgrades ? upgrades->Find(item.Level) : nullptr;
}

bool CanUpgrade(const DeckItem& item) {
    const ItemUpgradeData* next = NextUpgrade(item);
    // `next` is tested first because the costs are read through it. Exact amounts suffice: at a
    // CardCost of 20, 20 cards pass and 19 don't.
    return next && item.Owned() && item.Unlocked() && item.Count >= next->CardCost &&
           UserDataManager::Instance().UserData.Gold >= next->GoldCost;
}

bool CanUpgradeAnyItem() {
    return std::ranges::any_of(UserDataManager::Instance().UserData.OwnedDeckItems, CanUpgrade);
}

}  // namespace Orvanta
