#include "lobby/deck/ItemUpgrade.h"

#include <algorithm>

#include "account/UserDataManager.h"

namespace Orvanta {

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
