/*
 * Both functions build a list of buffs that start now and pass it to Agent::ApplyEffects; only
 * HurtByTouch also passes damage.
 */
#include "effects/status/HurtByTouch.h"

#include <algorithm>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "effects/status/BuffList.h"
#include "foundations/Parameters.h"
#include "simulation/actor/Agent.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

void HurtByTouch(Agent& target, int skillId, Vector3 hitPosition, PlayerRef attacker, int attackerLayer) {
    constexpr int skillLevel = 1;
    // The target is also passed as the owner, so an effect that acts between two agents, such as
    // FascinateEffect, finds no other agent.
    BuffList buffs = BuffsOfSkill(skillId, skillLevel, target.GetNetworkId(), target.GetNetworkId());
    // BuffsOfSkill leaves the position at its default, but KnockBackEffect derives its direction
    // from it.
    for (auto& [buff, data] : buffs) data.HitPosition = hitPosition;
    const Json& skill = DataManager::GetSkillParameters(skillId, skillLevel);
    const float shareOfMaxHp = std::max(GetFloat(skill, "target_hp_per_damage"), 0.f);
    // With target_damage 10, a share of 0.1 and 200 MaxHp, this is 10 + 20 = 30.
    const float damage =
        GetFloat(skill, "target_damage") + shareOfMaxHp * target.Stats().GetValue(StatType::MaxHp);
    target.ApplyEffects(buffs, attacker, damage, attackerLayer);
}

void StumbleOverObstacle(Agent& agent) {
    constexpr int stumbleBuffId = 1001;
    constexpr float seconds = 0.5f;
    agent.ApplyEffects({{&DataManager::Buffs[stumbleBuffId],
        ObjectActionData::Lasting(seconds, stumbleBuffId, agent.GetNetworkId())}});
}

}  // namespace Orvanta
