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
    // Its buff ends with it. If it was the buff that ended first, that still has to block the rest of the hit.
    Agent* owner = Owner();
    if (owner && EffectState != OVEffectState::Spawned) owner->RemoveStatusEffect(BuffType::SlimeShield);
    SpawnNext(Row().EndEffectId);
}

// Covers everybody near in slime.
class SlimeShieldExplosionEffect final : public OVNetworkEffect {};
REGISTER_COMPONENT(SlimeShieldExplosionEffect)

}  // namespace Orvanta
