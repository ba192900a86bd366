/*
 * Leaves the controller unchanged when its data or stats are updated.
 */
#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

void OVNetworkObjectController::UpdateData() {}

void OVNetworkObjectController::UpdateStats() {}

}  // namespace Orvanta
