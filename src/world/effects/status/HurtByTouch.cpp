#include "effects/status/HurtByTouch.h"

#include <algorithm>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "effects/status/BuffList.h"
#include "foundations/Parameters.h"
#include "simulation/actor/Agent.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

void HurtByTouch(Agent& agent, int skillId, Vector3 from, PlayerRef attacker, int layer) {
    BuffList buffs = BuffsOfSkill(skillId, 1, agent.GetNetworkId(), agent.GetNetworkId());
    for (auto& [buff, data] : buffs) data.HitPosition = from;
    const Json& skill = DataManager::GetSkillParameters(skillId, 1);
    const float share = std::max(GetFloat(skill, "target_hp_per_damage"), 0.f);
    const float damage = GetFloat(skill, "target_damage") + share * agent.Stats().GetValue(StatType::MaxHp);
    agent.ApplyEffects(buffs, attacker, damage, layer);
}

void StumbleOverIt(Agent& agent) {
    constexpr int stumble = 1001;
    constexpr float seconds = 0.5f;
    agent.ApplyEffects(
        {{&DataManager::Buffs[stumble], ObjectActionData::Lasting(seconds, stumble, agent.GetNetworkId())}});
}

}  // namespace Orvanta
