/*
 * Answers that no item can be used, and makes acquiring, setting, using, decreasing and ticking
 * items do nothing, so none of these calls changes ItemSlots.
 */
#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

bool OVNetworkObjectController::CanUseItem() const {
    return false;
}

void OVNetworkObjectController::AcquireItem(int, int) {}

void OVNetworkObjectController::SetItem(const ItemData&, int, bool) {}

void OVNetworkObjectController::DecreaseItemCount() {}

void OVNetworkObjectController::UseItem() {}

void OVNetworkObjectController::OnItemSlotChanged() {}

void OVNetworkObjectController::TickItemSlot() {}

}  // namespace Orvanta
