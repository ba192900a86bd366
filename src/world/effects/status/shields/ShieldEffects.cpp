#include "effects/self/Shields.h"
#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// A shield that breaks with the first hit. It still blocks for a moment after that, because the same attack
// can hit again.
template <class VisibleShield>
class BreakingShield : public BaseStatusEffect {
    void OnBlockStatusOrDamage(int targetLayer, PlayerRef) override {
        Deactivate();
        if (targetLayer == Layer("Npc").Number()) OnBlockNpc();
    }
    void End() override {
        constexpr float durationOfHit = 0.25f;  // seconds
        ExpireAfter(durationOfHit);
        DespawnEffect<VisibleShield>();
    }
};

class ShieldEffect final : public BreakingShield<Shield> {
    bool ShouldMove() const override { return true; }
};
REGISTER_STATUS_EFFECT(ShieldEffect, BuffType::Shield)

// The visible SlimeShield bursts when this effect removes it.
class SlimeShieldEffect final : public BreakingShield<SlimeShield> {};
REGISTER_STATUS_EFFECT(SlimeShieldEffect, BuffType::SlimeShield)

}  // namespace Orvanta
