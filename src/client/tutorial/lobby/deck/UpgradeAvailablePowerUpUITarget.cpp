/*
 * Chooses a deck item to upgrade and finds its widget on the deck screen. The choice depends only
 * on the user data, so callers can ask for the item even when the screen isn't there. The widget
 * lookup repeats the choice at each call.
 */
#include "tutorial/lobby/deck/UpgradeAvailablePowerUpUITarget.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "lobby/deck/DeckUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(UpgradeAvailablePowerUpUITarget)

// Returns an item that the player can upgrade now. Equipped items come first.
std::optional<DeckItem> UpgradeAvailablePowerUpUITarget::GetUpgradeAvailableDeckItem() const {
    const UserData& player = UserDataManager::Instance().UserData;
    // The order of the equipped ids decides: with ids 7 and 3, both upgradable, item 7 is returned
    // even if item 3 is owned first.
    for (const int id : player.EquippedDeckItemIds)
        for (const DeckItem& item : player.OwnedDeckItems)
            if (item.ItemId == id && CanUpgrade(item)) return item;
    const UnequippedDeckItemProvider unequipped;
    for (const DeckItem& item : unequipped.UnequippedItemList)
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
