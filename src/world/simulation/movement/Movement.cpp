#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

void OVNetworkCharacterController::Step() {}

}  // namespace Orvanta
