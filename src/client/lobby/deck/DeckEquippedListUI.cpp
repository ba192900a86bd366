#include "lobby/deck/DeckEquippedListUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "data/items/ItemData.h"
#include "lobby/deck/DeckItemShaker.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckEquippedListUI)

void DeckEquippedListUI::OnCreated() {
    Self().When("Back", [] { DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem); });
}

void DeckEquippedListUI::OnDisabled() {
    StopListening();
    CancelWaitingEquip();
}

void DeckEquippedListUI::OnUpdate() {
    // Ignores the press that has started the waiting: it can be reported one frame after its click.
    const bool isOtherPress = Time().FrameCount() > _waitingSince + 1;
    if (!_wobble.Done() && isOtherPress && IsPressedElsewhere(Object()))
        DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
    ShowDescription();
}

// Shows the description of the item whose menu is open. The description stands beside the items, because the
// menu opens below them.
void DeckEquippedListUI::ShowDescription() const {
    const auto expanded = std::ranges::find_if(_slotUIs, [](const auto& slot) { return slot->IsExpanded(); });
    Self().SetSetting("description",
        expanded == _slotUIs.end() ? "" : DataManager::Items[(*expanded)->FetchedDeckItemId()].Description());
}

void DeckEquippedListUI::UpdateData() const {
    const UserData& player = UserDataManager::Instance().UserData;
    for (size_t i = 0; i < _slotUIs.size(); ++i) {
        const int id = i < player.EquippedDeckItemIds.size() ? player.EquippedDeckItemIds[i] : 0;
        const auto item = std::ranges::find(player.OwnedDeckItems, id, &DeckItem::ItemId);
        _slotUIs[i]->Object().SetActive(item != player.OwnedDeckItems.end());
        if (item != player.OwnedDeckItems.end()) _slotUIs[i]->UpdateData(*item, int(i));
    }
}

void DeckEquippedListUI::OnEvent(const DeckUIEvent& event) {
    CancelWaitingEquip();
    if (event.EventType == DeckUIEvent::E::WaitingEquipDeckItem) ShakeItemsWhileWaitingEquip();
}

void DeckEquippedListUI::ShakeItemsWhileWaitingEquip() {
    constexpr float largestAngle = 5;  // degrees
    std::vector<Widget> slots;
    for (const auto& slot : _slotUIs) slots.push_back(slot->Self());
    _wobble = DeckItemShaker::StartShaking(slots, largestAngle);
    _waitingSince = Time().FrameCount();
    Self().SetSetting("waiting", true);
    if (!_slotUIs.empty()) _slotUIs.front()->Focus();
}

void DeckEquippedListUI::CancelWaitingEquip() {
    _wobble.Stop();
    Self().SetSetting("waiting", false);
}

}  // namespace Orvanta
