#include "lobby/deck/DeckItemSlotUI.h"

#include "controls/InputSystem.h"
#include "data/items/ItemData.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "screens/Pointer.h"

namespace Orvanta {

bool IsPressedElsewhere(const GameObject& item) {
    if (!PlayerInput().WasPressed("<Pointer>/press")) return false;
    const auto pressed = ItemsAt(PlayerInput().Value("<Pointer>/position"));
    return pressed.empty() || !pressed.front()->IsInside(item);
}

void DeckItemSlotUI::OnCreated() {
    _btnSlot.Clicked().Add([this] { OnClickSlot(); });
    _btnInfo.Clicked().Add([this] { OpenCard(); });
    _layerMenu.When("Back", [this] { Expand(false); });
}

void DeckItemSlotUI::OnUpdate() {
    if (IsExpanded() && IsPressedElsewhere(Object()) && !*IsHeldOpen) Expand(false);
}

void DeckItemSlotUI::ShowItem(const DeckItem& item) {
    _deckItem = item;
    _itemInfoUI->ShowItemInfo(item);
    _alarmUpgrade.SetActive(CanUpgrade(item));
    _txtItemName.Set(DataManager::Items[item.ItemId].Name());
}

void DeckItemSlotUI::Expand(bool expand) const {
    _layerMenu.SetActive(expand);
}

void DeckItemSlotUI::OpenCard() const {
    Expand(false);
    DeckCardInformationUI::Open(_deckItem, /*isOpenedByDeckUI=*/true);
}

}  // namespace Orvanta
