#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void OVHeroController::OnCreated() {
    OVNetworkObjectController::OnCreated();
}

void OVHeroController::OnDisabled() {}

void OVHeroController::OnDestroyed() {}

void OVHeroController::Spawned() {
    OVNetworkObjectController::Spawned();
}

void OVHeroController::Despawned() {
    OVNetworkObjectController::Despawned();
}

void OVHeroController::UpdateData() {
    OVNetworkObjectController::UpdateData();
}

}  // namespace Orvanta
