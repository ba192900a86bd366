/*
 * Runs the deck screen. Opening it first cancels the focused item and a pending replacement, then
 * fills both lists, which UserDataSyncEvent fills again while the screen is enabled.
 */
#include "lobby/deck/DeckUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckUI)

void DeckUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<DeckUI>(); });
}

Task<> DeckUI::OnOpen() {
    DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
    DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
    UpdateData();
    return {};
}

void DeckUI::UpdateData() const {
    _equippedList->UpdateData();
    _deckList->UpdateData();
}

void DeckUI::OnEvent(const DeckUIEvent& event) {
    // Each event starts from a stopped, transparent background. CancelEquipDeckItem plays nothing
    // afterwards, so this reset alone removes the dimming.
    _imageBlurBg.Stop("Dim");
    _imageBlurBg.SetOpacity(0);
    if (event.EventType == DeckUIEvent::E::WaitingEquipDeckItem) _imageBlurBg.Play("Dim");
    if (event.EventType == DeckUIEvent::E::EquipDeckItem) _imageBlurBg.Play("Clear");
}

const DeckItemSlotUI* DeckUI::SlotOf(int itemId) const {
    for (const DeckItemSlotUI* slot : Object().GetAll<DeckItemSlotUI>())
        if (slot->FetchedDeckItemId() == itemId) return slot;
    return nullptr;
}

Vector2 DeckUI::ScreenPositionOf(int itemId) const {
    const DeckItemSlotUI* slot = SlotOf(itemId);
    return slot ? slot->Self().Middle() : Self().Middle();
}

}  // namespace Orvanta
