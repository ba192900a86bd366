#include "lobby/deck/DeckEquippedSlotUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Deck.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "lobby/deck/DeckUI.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckEquippedSlotUI)

namespace {

const UserData& OwnAccount() {
    return UserDataManager::Instance().UserData;
}

const DeckItem* FindOwned(int itemId) {
    const auto& owned = OwnAccount().OwnedDeckItems;
    const auto found = std::ranges::find(owned, itemId, &DeckItem::ItemId);
    return found == owned.end() ? nullptr : &*found;
}

}  // namespace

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
    const bool expand = !IsExpanded();
    DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
    if (expand) DeckListUIEvent::Trigger(DeckListUIEvent::E::ExpandFocused, FetchedDeckItemId());
    Expand(expand);
}

// Replaces this slot's item. The account isn't changed here, because the backend's response updates it.
Routine DeckEquippedSlotUI::SyncDeckItem(int equippedDeckItemId) {
    Frontend::UpdateEquippedDeckItemsRequest request;
    for (const int id : OwnAccount().EquippedDeckItemIds) request.add_deckitemids(id);
    if (!FindOwned(equippedDeckItemId) || _slotIndex >= request.deckitemids_size()) {
        Screens->Announce(LocalizationManager::Get("deck_equip_failed"));
        co_return;
    }
    request.set_deckitemids(_slotIndex, equippedDeckItemId);

    const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
    const Vector2 from = deck ? deck->ScreenPositionOf(equippedDeckItemId) : Self().Middle();
    try {
        const CommonLoadingUI::Shown waiting;
        const auto call =
            FrontendServiceClient::Instance().Call(Calls::Deck::UpdateEquippedDeckItems, request);
        co_await call;
    } catch (const std::exception& error) {
        DebugPrint::LogError("DeckUI", "Error occured while updating equip deck item : {0}", error.what());
        Screens->Announce(Utils::FailureText(LocalizationManager::Get("deck_equip_failed")));
        DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
        co_return;
    }
    DeckUIEvent::Trigger(DeckUIEvent::E::EquipDeckItem, equippedDeckItemId);
    FlyIn(from);
    SetDeckNetLobby();
}

void DeckEquippedSlotUI::FlyIn(Vector2 from) const {
    const Vector2 offset = from - Self().Middle();
    Self().SetSetting("fromX", offset.x);
    Self().SetSetting("fromY", -offset.y);
    Self().Play("Equip");
}

// Sends the equipped items to the other members of the party.
void DeckEquippedSlotUI::SetDeckNetLobby() {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    if (!player || !GroupSessionManager::IsEnteredGroup()) return;
    std::vector<DeckItemNetworkStruct> deck;
    for (const int id : OwnAccount().EquippedDeckItemIds)
        if (const DeckItem* item = FindOwned(id)) deck.push_back(item->ToNetworkStruct());
    player->RPC_LobbyDeckUpdate(deck);
}

}  // namespace Orvanta
