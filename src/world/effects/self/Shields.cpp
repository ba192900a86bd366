#include "effects/self/Shields.h"

#include "data/buffs/BuffType.h"
#include "data/effects/EffectData.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(Shield)
REGISTER_COMPONENT(SuperArmor)
REGISTER_COMPONENT(SpeedShield)
REGISTER_COMPONENT(SlimeShield)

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

bool SlimeShield::OnHit(Agent&) {
    Finish(OVEffectState::Hit);
    return true;
}

void SlimeShield::End() {
    if (!HasStateAuthority() || EffectState == OVEffectState::Expired) return;
    // If something has hit or destroyed this visible shield, remove its buff as well. Otherwise, the buff has
    // removed the visible shield, and lasts a moment longer to block further hits of the same attack.
    const bool isHitOrDestroyed = EffectState == OVEffectState::Hit || EffectState == OVEffectState::Destroy;
    Agent* owner = Owner();
    if (owner && isHitOrDestroyed) owner->RemoveStatusEffect(BuffType::SlimeShield);
    SpawnNext(TableRow().EndEffectId);
}

// The burst of a slime shield, which covers the agents around it in slime.
class SlimeShieldExplosionEffect final : public OVNetworkEffect {};
REGISTER_COMPONENT(SlimeShieldExplosionEffect)

}  // namespace Orvanta
