#include "tutorial/lobby/deck/UpgradeAvailablePowerUpUITarget.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "lobby/deck/DeckUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(UpgradeAvailablePowerUpUITarget)

std::optional<DeckItem> UpgradeAvailablePowerUpUITarget::GetUpgradeAvailableDeckItem() const {
    const UserData& player = UserDataManager::Instance().UserData;
    for (const int id : player.EquippedDeckItemIds)
        for (const DeckItem& item : player.OwnedDeckItems)
            if (item.ItemId == id && CanUpgrade(item)) return item;
    for (const DeckItem& item : UnequippedDeckItemProvider().UnequippedItemList)
        if (CanUpgrade(item)) return item;
    return {};
}

Widget UpgradeAvailablePowerUpUITarget::GetUIElement() const {
    const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
    const std::optional<DeckItem> item = GetUpgradeAvailableDeckItem();
    const DeckItemSlotUI* slot = deck && item ? deck->SlotOf(item->ItemId) : nullptr;
    if (!slot) return {};
    if (_additionalPath.empty()) return slot->Self();
    const GameObject* part = slot->Object().Find(_additionalPath);
    return part ? Widget(*part) : Widget();
}

}  // namespace Orvanta
