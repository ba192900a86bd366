#pragma once

#include "lobby/deck/DeckItemSlotUI.h"
#include "lobby/deck/DeckUIEvent.h"

namespace Orvanta {

// A slot of DeckListUI. If the player can't use the item yet, the slot says why.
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
