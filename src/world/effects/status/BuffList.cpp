#include "effects/status/BuffList.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"

namespace Orvanta {

BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner, std::string_view id,
    std::string_view duration) {
    BuffList buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skillId, skillLevel), "buffs")) {
        const BuffData* buff = DataManager::Buffs.Find(GetInt(entry, id));
        if (!buff) continue;
        auto data = ObjectActionData::Lasting(GetFloat(entry, duration), buff->ID, target, owner);
        data.SkillId = skillId;
        data.SkillLevel = skillLevel;
        buffs.emplace_back(buff, data);
    }
    return buffs;
}

}  // namespace Orvanta
