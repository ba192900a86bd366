#pragma once

#include "core/GameInstance.h"
#include "lobby/deck/DeckItemInfoUI.h"
#include "simulation/deck/DeckItem.h"

namespace Orvanta {

// Returns true if the player has pressed outside of the widget in this frame.
bool WasPressedOutside(const GameObject& widget);

// Base class of the slots for items on the deck screen. A slot's menu closes when the player presses
// something else.
class DeckItemSlotUI : public View {
public:
    // Set by the tutorial while it points into the menu.
    static inline PerGameInstance<bool> IsHeldOpen;

    int FetchedDeckItemId() const { return _deckItem.ItemId; }
    void Focus() const { _btnSlot.Focus(); }
    void Expand(bool expand) const;  // opens or closes the menu
    bool IsExpanded() const { return _layerMenu.Active(); }

protected:
    void OnCreated() override;
    void OnUpdate() override;

    void ShowItem(const DeckItem& item);
    virtual void OnClickSlot() = 0;

    DeckItem _deckItem;

private:
    void OpenCard() const;

    Button _btnSlot, _btnInfo;
    Text _txtItemName;
    Widget _layerMenu, _alarmUpgrade;
    Ref<DeckItemInfoUI> _itemInfoUI;
    BIND(_btnSlot, _btnInfo, _txtItemName, _layerMenu, _alarmUpgrade, _itemInfoUI)
};

}  // namespace Orvanta
