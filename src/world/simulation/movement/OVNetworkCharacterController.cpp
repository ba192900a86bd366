#include "simulation/movement/OVNetworkCharacterController.h"

#include "collision/CapsuleMover.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVNetworkCharacterController)

void OVNetworkCharacterController::OnCreated() {}

void OVNetworkCharacterController::Spawned() {
    NetworkTransform::Spawned();
}

void OVNetworkCharacterController::Despawned() {}

void OVNetworkCharacterController::Reset() {}

bool OVNetworkCharacterController::BeginJump() {
    return false;
}

void OVNetworkCharacterController::EndJump() {}

void OVNetworkCharacterController::ForceJump() {}

void OVNetworkCharacterController::Stumble() {}

void OVNetworkCharacterController::BuffBoost() {}

void OVNetworkCharacterController::InstantBoost(Vector2) {}

void OVNetworkCharacterController::FeverTimeBoostOn() {}

void OVNetworkCharacterController::OnEvent(const GamePhaseChangedEvent&) {}

void OVNetworkCharacterController::OnVelocityChanged() {
    if (VelocityChangedCallback) VelocityChangedCallback(Velocity);
}

void OVNetworkCharacterController::OnBoostEffect() {}

}  // namespace Orvanta
