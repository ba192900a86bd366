/*
 * Shows an item in a slot and opens and closes the slot's menu. The active state of _layerMenu is
 * the only record of whether the menu is open: Expand writes it and IsExpanded reads it. Derived
 * classes decide in OnClickSlot what a click does.
 */
#include "lobby/deck/DeckItemSlotUI.h"

#include "controls/InputSystem.h"
#include "data/items/ItemData.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "screens/Pointer.h"

namespace Orvanta {

bool WasPressedOutside(const GameObject& widget) {
    if (!PlayerInput().WasPressed("<Pointer>/press")) return false;
    const auto pressedWidgets = ItemsAt(PlayerInput().Value("<Pointer>/position"));
    // Only the first widget at the pointer counts. A press where there is no widget is outside
    // too.
    return pressedWidgets.empty() || !pressedWidgets.front()->IsInside(widget);
}

void DeckItemSlotUI::OnCreated() {
    _btnSlot.Clicked().Add([this] { OnClickSlot(); });
    _btnInfo.Clicked().Add([this] { OpenCard(); });
    _layerMenu.When("Back", [this] { Expand(false); });
}

void DeckItemSlotUI::OnUpdate() {
    // IsHeldOpen blocks only this way of closing; "Back" and OpenCard still close the menu.
    if (IsExpanded() && WasPressedOutside(Object()) && !*IsHeldOpen) Expand(false);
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
