#include "objects/GameObject.h"
#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

bool OVNetworkObjectController::IsActivated() const {
    return Object().Active() && (State == NetState::Active || State == NetState::Groggy);
}

bool OVNetworkObjectController::IsDead() const {
    return Object().Active() && _objectReady && State == NetState::Dead;
}

bool OVNetworkObjectController::IsTargetOn() const {
    return Object().Active() && !HasNetworkBuff(BuffType::Stealth);
}

void OVNetworkObjectController::ApplyDamage(PlayerRef, float, bool) {}

void OVNetworkObjectController::OnDead() {}

void OVNetworkObjectController::DespawnObject() {}

void OVNetworkObjectController::OnDeathWanted(bool) {}

void OVNetworkObjectController::OnStateChanged() {}

void OVNetworkObjectController::OnCurrentHpChanged(float, float) {}

}  // namespace Orvanta
