#pragma once

#include "network/NetworkValue.h"

namespace Orvanta {

// The item that a runner carries.
struct NetworkedItemSlot {
    // Activated means that the item can be used.
    enum class ItemSlotState : int32_t { Empty, CoolDown, Activated };

    ItemSlotState State = ItemSlotState::Empty;
    int32_t ItemId = 0;  // 0 while the item is still being chosen
    int32_t Count = 0;
    int32_t ItemLevel = 0;
    int32_t MaxCount = 0;
    NetworkBool IsReuseItem;

    static constexpr NetworkedItemSlot BeingChosen() { return {.State = ItemSlotState::CoolDown}; }

    // Returns this slot with `count` uses left, or an empty slot if `count` is 0. A slot with fewer than
    // MaxCount uses gets the state CoolDown, because the item must cool down after each use.
    constexpr NetworkedItemSlot NewSlotWithCount(int count) const {
        if (count < 1) return {};
        NetworkedItemSlot slot = *this;
        slot.Count = count;
        slot.State = count < MaxCount ? ItemSlotState::CoolDown : ItemSlotState::Activated;
        return slot;
    }
};

}  // namespace Orvanta
