/*
 * Ignores each hit that the mover reports to this controller.
 */
#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

void OVNetworkObjectController::OnMoverHit(const MoverHit&) {}

}  // namespace Orvanta
