#include "lobby/deck/DeckEquippedListUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "data/items/ItemData.h"
#include "lobby/deck/DeckItemShaker.h"
#include "lobby/deck/ItemUpgrade.h"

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
    // After a click on "Equip", the equipped items wobble while the player chooses which one to replace. A
    // press outside of them cancels the choice. "Equip" is outside too, and WasPressedOutside can still
    // report its press in the frame after the click, so that frame doesn't count.
    const bool isNewPress = Time().FrameCount() > _wobbleStartFrame + 1;
    const bool isChoosing = !_wobble.Done();
    if (isChoosing && isNewPress && WasPressedOutside(Object()))
        DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
    ShowDescription();
}

// Shows the description of the item whose menu is open.
void DeckEquippedListUI::ShowDescription() const {
    const auto expanded = std::ranges::find_if(_slotUIs, [](const auto& slot) { return slot->IsExpanded(); });
    std::string description;
    if (expanded != _slotUIs.end())
        description = DataManager::Items[(*expanded)->FetchedDeckItemId()].Description();
    Self().SetSetting("description", description);
}

void DeckEquippedListUI::UpdateData() const {
    const std::vector<int>& itemIds = UserDataManager::Instance().UserData.EquippedDeckItemIds;
    for (size_t i = 0; i < _slotUIs.size(); ++i) {
        const DeckItem* item = i < itemIds.size() ? FindOwnedDeckItem(itemIds[i]) : nullptr;
        _slotUIs[i]->Object().SetActive(item);
        if (item) _slotUIs[i]->UpdateData(*item, int(i));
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
    _wobbleStartFrame = Time().FrameCount();
    Self().SetSetting("waiting", true);
    if (!_slotUIs.empty()) _slotUIs.front()->Focus();
}

void DeckEquippedListUI::CancelWaitingEquip() {
    _wobble.Stop();
    Self().SetSetting("waiting", false);
}

}  // namespace Orvanta
