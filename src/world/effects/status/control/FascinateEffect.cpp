/*
 * Takes control from the target until End returns it, and sets the target's horizontal velocity
 * anew in each tick.
 */
#include "effects/status/control/FascinateEffect.h"

#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

void FascinateEffect::Begin() {
    Target().CancelWire();
    SetVelocity({});
    Target().Controllable = false;
}

void FascinateEffect::Tick() {
    const Agent* owner = Owner();
    if (!owner || owner == &Target()) return;  // Doze also fascinates herself
    OVNetworkCharacterController& mover = Target().NetworkCC();
    const float distance = owner->Object().Position().x - Target().Object().Position().x;
    // An owner 3 cells to the right and a speed of 2 give x = 6; the default speed 0 gives 0.
    // Keeping y lets a fall go on.
    mover.Velocity = {distance * _fascinatedSpeed, mover.Velocity->y, mover.Velocity->z};
    Target().Object().SetRotation(Quaternion::Look({distance >= 0 ? 1.f : -1.f, 0}));
}

REGISTER_STATUS_EFFECT(FascinateEffect, BuffType::Fascinate)

}  // namespace Orvanta
