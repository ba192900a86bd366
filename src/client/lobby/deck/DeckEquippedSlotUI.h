#pragma once

#include "events/EventBus.h"
#include "lobby/deck/DeckItemSlotUI.h"
#include "lobby/deck/DeckUIEvent.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A slot for an equipped item. If the player has chosen another item to equip, a press on this slot replaces
// its item with that one.
class DeckEquippedSlotUI final : public DeckItemSlotUI, Listener<DeckUIEvent> {
public:
    void UpdateData(const DeckItem& item, int slotIndex);

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DeckUIEvent& event) override;
    void OnClickSlot() override;

    std::vector<int> EquippedItemIdsWith(int newItemId) const;
    Routine SyncDeckItem(int newItemId);
    void FlyIn(Vector2 startPoint) const;
    static void SetDeckNetLobby();

    int _slotIndex = 0;
    int _selectingDeckItemId = 0;  // the item that the player is equipping; 0 if there is none
};

}  // namespace Orvanta
