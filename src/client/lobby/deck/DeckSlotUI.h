#pragma once

#include "lobby/deck/DeckItemSlotUI.h"
#include "lobby/deck/DeckUIEvent.h"

namespace Orvanta {

// An item of the list. What the player can't have yet says from when on they can.
class DeckSlotUI final : public DeckItemSlotUI, Listener<DeckListUIEvent> {
public:
    using Record = DeckItem;
    void ApplyData(const DeckItem& item);

private:
    void OnCreated() override;
    void OnEvent(const DeckListUIEvent& event) override;
    void OnClickSlot() override;
    void OnClickEquip() const;

    Button _btnEquip;
    Text _txtLocked;
    Widget _layerLocked;
    BIND(_btnEquip, _txtLocked, _layerLocked)
};

}  // namespace Orvanta
