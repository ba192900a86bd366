#include "effects/status/control/FascinateEffect.h"

#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

void FascinateEffect::Begin() {
    Target().CancelWire(false);
    SetVelocity({});
    Target().SetControllable(false);
}

void FascinateEffect::Tick() {
    const IAgent* owner = Owner();
    OVNetworkCharacterController* mover = Target().NetworkCC();
    if (!owner || !mover) return;
    const float distance = owner->Object().Position().x - Target().Object().Position().x;
    mover->Velocity = {distance * _fascinatedSpeed, mover->Velocity->y, mover->Velocity->z};
    Target().Object().SetRotation(Quaternion::Look({distance >= 0 ? 1.f : -1.f, 0}));
}

REGISTER_STATUS_EFFECT(FascinateEffect, BuffType::Fascinate)

}  // namespace Orvanta
