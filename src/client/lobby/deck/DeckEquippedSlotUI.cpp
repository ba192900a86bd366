#include "lobby/deck/DeckEquippedSlotUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Deck.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "lobby/deck/DeckUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckEquippedSlotUI)

static const std::vector<int>& EquippedItemIds() {
    return UserDataManager::Instance().UserData.EquippedDeckItemIds;
}

void DeckEquippedSlotUI::UpdateData(const DeckItem& item, int slotIndex) {
    _slotIndex = slotIndex;
    ShowItem(item);
}

void DeckEquippedSlotUI::OnEvent(const DeckUIEvent& event) {
    const bool isWaiting = event.EventType == DeckUIEvent::E::WaitingEquipDeckItem;
    _selectingDeckItemId = isWaiting ? event.DeckItemId : 0;
    if (isWaiting) Expand(false);
}

void DeckEquippedSlotUI::OnClickSlot() {
    if (_selectingDeckItemId) {
        SyncDeckItem(_selectingDeckItemId);
        return;
    }
    const bool opensMenu = !IsExpanded();
    DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
    if (opensMenu) DeckListUIEvent::Trigger(DeckListUIEvent::E::ExpandFocused, FetchedDeckItemId());
    Expand(opensMenu);
}

// Returns the ids of the equipped items, with the new item in place of this slot's item. Empty if the item
// can't be equipped, because the account has changed since the player chose the item.
std::vector<int> DeckEquippedSlotUI::EquippedItemIdsWith(int newItemId) const {
    std::vector<int> itemIds = EquippedItemIds();
    const bool isOwned = FindOwnedDeckItem(newItemId) != nullptr;
    const bool hasItemToReplace = _slotIndex < int(itemIds.size());
    if (!isOwned || !hasItemToReplace) return {};
    itemIds[size_t(_slotIndex)] = newItemId;
    return itemIds;
}

// Sends the ids of all items that the player wants to equip. The backend's response updates the account.
static auto RequestEquippedItems(const std::vector<int>& itemIds) {
    Frontend::UpdateEquippedDeckItemsRequest request;
    request.mutable_deckitemids()->Assign(itemIds.begin(), itemIds.end());
    return FrontendServiceClient::Instance().Call(Calls::Deck::UpdateEquippedDeckItems, request);
}

// Equips the new item in place of this slot's item.
Routine DeckEquippedSlotUI::SyncDeckItem(int newItemId) {
    const std::vector<int> itemIds = EquippedItemIdsWith(newItemId);
    const bool hasAccountChanged = itemIds.empty();  // the item can't be equipped any more
    if (hasAccountChanged) {
        Screens->Announce(LocalizationManager::Get("deck_equip_failed"));
        DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
        co_return;
    }

    // The item flies in from its previous slot, which must be found before the response changes the slots.
    const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
    const Vector2 startPoint = deck ? deck->ScreenPositionOf(newItemId) : Self().Middle();
    try {
        const CommonLoadingUI::Shown waiting;
        const auto call = RequestEquippedItems(itemIds);
        co_await call;
    } catch (const std::exception& error) {
        DebugPrint::LogError("DeckUI", "Error occured while updating equip deck item : {0}", error.what());
        Screens->Announce(Utils::FailureText(LocalizationManager::Get("deck_equip_failed")));
        DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
        co_return;
    }
    DeckUIEvent::Trigger(DeckUIEvent::E::EquipDeckItem, newItemId);
    FlyIn(startPoint);
    SetDeckNetLobby();  // sends the new items to the party's match, if one has already begun
}

// Plays the animation in which the item flies to this slot from a point on the screen.
void DeckEquippedSlotUI::FlyIn(Vector2 startPoint) const {
    const Vector2 offset = startPoint - Self().Middle();
    Self().SetSetting("fromX", offset.x);
    Self().SetSetting("fromY", -offset.y);  // y points down in QML
    Self().Play("Equip");
}

// Sends the equipped items to the host or game server of the current match. Does nothing if the player isn't
// in a match, or isn't in a party.
void DeckEquippedSlotUI::SetDeckNetLobby() {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    if (!player || !GroupSessionManager::IsEnteredGroup()) return;
    std::vector<DeckItemNetworkStruct> deck;
    for (const int itemId : EquippedItemIds()) {
        const DeckItem* item = FindOwnedDeckItem(itemId);
        if (item) deck.push_back(item->ToNetworkStruct());
    }
    player->RPC_LobbyDeckUpdate(deck);
}

}  // namespace Orvanta
