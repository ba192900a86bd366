#include "lobby/deck/ItemUpgrade.h"

#include <algorithm>

#include "account/UserDataManager.h"

namespace Orvanta {

DeckItem FindDeckItem(int itemId) {
    const std::vector<DeckItem>& owned = UserDataManager::Instance().UserData.OwnedDeckItems;
    const auto own = std::ranges::find(owned, itemId, &DeckItem::ItemId);
    if (own != owned.end()) return *own;
    const ItemData& item = DataManager::Items[itemId];
    return {.ItemId = itemId,
        .RarityType = item.RarityType,
        .ItemType = item.ItemType,
        .UnlockLevel = item.UnlockAccountLevel};
}

const ItemUpgradeData* NextUpgrade(const DeckItem& item) {
    const auto* levels = DataManager::ItemUpgradeData.Find(DataManager::Items[item.ItemId].RarityType);
    return levels ? levels->Find(item.Level) : nullptr;
}

bool CanUpgrade(const DeckItem& item) {
    const ItemUpgradeData* next = NextUpgrade(item);
    return next && item.Owned() && item.Unlocked() && item.Count >= next->CardCost &&
           UserDataManager::Instance().UserData.Gold >= next->GoldCost;
}

bool CanUpgradeAnyItem() {
    return std::ranges::any_of(UserDataManager::Instance().UserData.OwnedDeckItems, CanUpgrade);
}

}  // namespace Orvanta
