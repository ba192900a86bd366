#pragma once

#include "network/NetworkValue.h"

namespace Orvanta {

// The power-up that a runner carries.
struct NetworkedItemSlot {
    enum class ItemSlotState : int32_t { Empty, CoolDown, Activated };

    ItemSlotState State = ItemSlotState::Empty;
    int32_t ItemId = 0;  // 0 while it is still being drawn
    int32_t Count = 0;
    int32_t ItemLevel = 0;
    int32_t MaxCount = 0;
    NetworkBool IsReuseItem;

    static constexpr NetworkedItemSlot BeingDrawn() { return {.State = ItemSlotState::CoolDown}; }

    // The same item with so many uses left. One that was used must cool down.
    constexpr NetworkedItemSlot NewSlotWithCount(int count) const {
        if (count < 1) return {};
        NetworkedItemSlot slot = *this;
        slot.Count = count;
        slot.State = count < MaxCount ? ItemSlotState::CoolDown : ItemSlotState::Activated;
        return slot;
    }
};

}  // namespace Orvanta
