/*
 * Fills a deck slot and turns clicks on it into events. A click on a closed slot posts
 * ScrollToFocused, and the menu opens when ExpandFocused comes back with the id of the slot's
 * item. Other DeckListUIEvents close it.
 */
#include "lobby/deck/DeckSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckSlotUI)

void DeckSlotUI::OnCreated() {
    DeckItemSlotUI::OnCreated();
    _btnEquip.Clicked().Add([this] { OnClickEquip(); });
    StartListening();
}

void DeckSlotUI::ApplyData(const DeckItem& item) {
    ShowItem(item);
    Expand(false);
    const std::string reason = WhyLocked(item);
    const bool isLocked = !reason.empty();
    _btnEquip.SetInteractable(!isLocked);
    _layerLocked.SetActive(isLocked);
    _txtLocked.Set(reason);
}

void DeckSlotUI::OnEvent(const DeckListUIEvent& event) {
    Expand(event.EventType == DeckListUIEvent::E::ExpandFocused && event.ItemId == FetchedDeckItemId());
}

void DeckSlotUI::OnClickSlot() {
    // Read before the events are posted, so that a listener that closes the menu can't change
    // which branch runs.
    const bool wasExpanded = IsExpanded();
    DeckUIEvent::Trigger(DeckUIEvent::E::CancelEquipDeckItem);
    if (wasExpanded)
        DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
    else
        DeckListUIEvent::Trigger(DeckListUIEvent::E::ScrollToFocused, FetchedDeckItemId());
}

void DeckSlotUI::OnClickEquip() const {
    Expand(false);
    DeckUIEvent::Trigger(DeckUIEvent::E::WaitingEquipDeckItem, FetchedDeckItemId());
}

}  // namespace Orvanta
