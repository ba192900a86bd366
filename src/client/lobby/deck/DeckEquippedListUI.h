#pragma once

#include "lobby/deck/DeckEquippedSlotUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The equipped items, which the player takes into races. They wobble while the player chooses which of them
// to replace.
class DeckEquippedListUI final : public View, Listener<DeckUIEvent> {
public:
    void UpdateData() const;

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnUpdate() override;
    void OnEvent(const DeckUIEvent& event) override;
    void ShowDescription() const;
    void ShakeItemsWhileWaitingEquip();
    void CancelWaitingEquip();

    std::vector<Ref<DeckEquippedSlotUI>> _slotUIs;
    BIND(_slotUIs)

    Routine _wobble;  // runs while the player chooses which item to replace
    int64_t _wobbleStartFrame = 0;
};

}  // namespace Orvanta
