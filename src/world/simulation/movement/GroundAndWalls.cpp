#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

bool OVNetworkCharacterController::OnSlope(bool) {
    return false;
}

}  // namespace Orvanta
