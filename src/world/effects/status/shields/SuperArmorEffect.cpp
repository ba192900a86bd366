#include "effects/self/Shields.h"
#include "effects/status/BaseStatusEffect.h"
#include "foundations/Parameters.h"

namespace Orvanta {

// A shield that no hit breaks. It can also damage the attackers. Some buffs with this effect have no visible
// armor, such as the one after a parry.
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
    // Only removes the armor that has caused this effect, because the target can have another one.
    void End() override {
        const Ref<GameObject>& cause = Data().EffectObject;
        const SuperArmor* armor = cause ? cause->Get<SuperArmor>() : nullptr;
        if (armor) Runner().Despawn(armor->NetObject());
    }
};
REGISTER_STATUS_EFFECT(SuperArmorEffect, BuffType::SuperArmor, BuffType::Invincible)

}  // namespace Orvanta
