#include "effects/self/Shields.h"

#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(Shield)
REGISTER_COMPONENT(SuperArmor)
REGISTER_COMPONENT(SpeedShield)

void Shield::End() {
    ShowHitEffect(Object().Position());
}

void SuperArmor::OnBlocked() {
    ShowHitAt(Object().Position());
}

bool SuperArmor::OnHit(Agent& target) {
    HitWithSkill(target);
    return true;
}

void SpeedShield::StartBoostOnBadStatusBlock() {
    ShowHitAt(Object().Position());
    BoostOwner();
}

}  // namespace Orvanta
