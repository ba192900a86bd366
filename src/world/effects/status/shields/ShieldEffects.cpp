#include "effects/self/Shields.h"
#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Breaks when it has blocked something, and blocks for a moment more what else that hit brings.
template <class Object>
class BreakingShield : public BaseStatusEffect {
    void OnBlockStatusOrDamage(int targetLayer, PlayerRef) override {
        Deactivate();
        if (targetLayer == Layer("Npc").Number()) OnBlockNpc();
    }
    void End() override {
        LastFor(0.25f);
        DespawnEffect<Object>();
    }
};

class ShieldEffect final : public BreakingShield<Shield> {
    bool ShouldMove() const override { return true; }
};
REGISTER_STATUS_EFFECT(ShieldEffect, BuffType::Shield)

// Explodes when its object goes.
class SlimeShieldEffect final : public BreakingShield<SlimeShield> {};
REGISTER_STATUS_EFFECT(SlimeShieldEffect, BuffType::SlimeShield)

}  // namespace Orvanta
