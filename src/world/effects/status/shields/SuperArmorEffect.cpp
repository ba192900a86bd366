#include "effects/self/Shields.h"
#include "effects/status/BaseStatusEffect.h"
#include "foundations/Parameters.h"

namespace Orvanta {

// A shield that no hit breaks. It can also damage the attackers.
class SuperArmorEffect final : public BaseStatusEffect {
    bool ShouldMove() const override { return true; }
    void OnBlockStatusOrDamage(int, PlayerRef attacker) override {
        if (SuperArmor* armor = Target().Object().GetInChildren<SuperArmor>()) armor->OnBlocked();
        const float damage = GetFloat(BuffEntry({"owner_buff_id"}), "target_damage");
        if (damage <= 0) return;
        constexpr bool showText = true;
        const PlayerRef owner = Owner() ? Owner()->GetPlayerRef() : PlayerRef();
        if (Agent* agent = FindAgent(attacker)) agent->ApplyDamage(owner, damage, showText);
    }
    void End() override { DespawnEffect<SuperArmor>(); }
};
REGISTER_STATUS_EFFECT(SuperArmorEffect, BuffType::SuperArmor, BuffType::Invincible)

}  // namespace Orvanta
