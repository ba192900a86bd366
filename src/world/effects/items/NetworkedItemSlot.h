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
};

}  // namespace Orvanta
