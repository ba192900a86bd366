#include "effects/self/Shields.h"
#include "effects/status/BaseStatusEffect.h"
#include "match/players/AgentManager.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

// A shield that boosts its owner when it blocks the first hit. If it expires without a hit, and the skill has
// "expired_recovery_gauge", the owner's skill gauge is refilled.
class SpeedShieldEffect final : public BaseStatusEffect {
    void OnBlockStatusOrDamage(int, PlayerRef) override {
        if (_hasBlocked || Expired()) return;
        _hasBlocked = true;
        Deactivate();
        OnBlockNpc();
    }
    void FixedUpdateNetwork() override {
        if (Expired() && !_hasBlocked && BoolParameter("expired_recovery_gauge")) RefillGauge();
        BaseStatusEffect::FixedUpdateNetwork();
    }
    void End() override {
        constexpr float durationOfHit = 0.05f;  // seconds
        ExpireAfter(durationOfHit);
        DespawnEffect<SpeedShield>([this](SpeedShield& shield) {
            if (_hasBlocked) shield.StartBoostOnBadStatusBlock();
        });
    }
    void RefillGauge() const {
        const OVHeroController* owner = Owner() ? AgentManager::Get(Owner()->GetPlayerRef()) : nullptr;
        if (!owner) return;
        const PlayerRef player = owner->GetPlayerRef();
        SkillManager::RecoveryGauge(
            player, owner->DataID, StatsManager::GetStat(player, StatType::SkillMaxGauge));
    }

    bool _hasBlocked = false;
};
REGISTER_STATUS_EFFECT(SpeedShieldEffect, BuffType::SpeedShield)

}  // namespace Orvanta
