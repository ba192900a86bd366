/*
 * Two effects that restore lost health to the owner of the buff, one as soon as it begins, the
 * other when Resurrect is called. Both read the percentage from the record "stats" of their entry
 * in the skill's list "buffs".
 */
#include "data/buffs/BuffData.h"
#include "effects/status/BaseStatusEffect.h"
#include "foundations/Parameters.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// Restores a percentage of the health that the agent has lost.
static void RestoreLostHp(Agent& agent, float percent) {
    if (percent <= 0) return;
    // With 200 MaxHp and 50 left, 150 are lost, so 40 percent restores 60. At 0 health, the
    // percentage applies to all of MaxHp.
    const float lostHp = agent.Stats().GetValue(StatType::MaxHp) - agent.CurrentHp;
    agent.RecoveryHp(percent * 0.01f * lostHp);
}

class HealingLostHpPercentEffect final : public BaseStatusEffect {
    void Begin() override {
        // The second field is used for entries whose "buff_id" is 0 or missing.
        const Json& stats = Member(BuffEntry({"buff_id", "deactivate_owner_buff_id"}), "stats");
        if (Agent* owner = Owner()) RestoreLostHp(*owner, GetFloat(stats, "hp_percent"));
    }
};
REGISTER_STATUS_EFFECT(HealingLostHpPercentEffect, BuffType::HealingLostHpPercent)

// Keeps the target from dying: when it has no health left, some is restored.
class SelfResurrectionEffect final : public BaseStatusEffect {
    bool Resurrect() override {
        const Json& stats = Member(BuffEntry({"buff_id"}), "stats");
        Agent* owner = Owner();
        if (!owner) return true;
        RestoreLostHp(*owner, GetFloat(stats, "hp_percent"));
        // The stats can name a further buff, which starts at the moment of the rescue; id 0 means
        // none.
        if (const int buffId = GetInt(stats, "buff_id")) {
            const auto data = ObjectActionData::Lasting(
                GetFloat(stats, "buff_duration"), buffId, Target().GetNetworkId(), owner->GetNetworkId());
            owner->ApplyEffects({{&DataManager::Buffs[buffId], data}}, owner->GetPlayerRef());
        }
        // True tells the caller that the death is prevented.
        return true;
    }
};
REGISTER_STATUS_EFFECT(SelfResurrectionEffect, BuffType::SelfResurrection)

}  // namespace Orvanta
