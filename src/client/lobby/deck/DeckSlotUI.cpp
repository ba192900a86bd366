#include "lobby/deck/DeckSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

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
    const bool isHis = item.Unlocked() && item.Owned();
    _btnEquip.SetInteractable(isHis);
    _layerLocked.SetActive(!isHis);
    _txtLocked.Set(!item.Unlocked() ? Format(LocalizationManager::Get(LocalizationKey::DECKUI_SLOT_LOCKED),
                                          item.UnlockLevel)
                   : !item.Owned()  ? LocalizationManager::Get(LocalizationKey::DECKUI_SLOT_NOT_OWNED)
                                    : "");
}

void DeckSlotUI::OnEvent(const DeckListUIEvent& event) {
    Expand(event.EventType == DeckListUIEvent::E::ExpandFocused && event.ItemId == FetchedDeckItemId());
}

void DeckSlotUI::OnClickSlot() {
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
