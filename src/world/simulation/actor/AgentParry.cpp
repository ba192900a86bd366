/*
 * Makes parrying do nothing and reports a default ParryState each time.
 */
#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

void OVNetworkObjectController::UseParry() {}

OVNetworkObjectController::ParryState OVNetworkObjectController::GetParryState() const {
    return {};
}

}  // namespace Orvanta
