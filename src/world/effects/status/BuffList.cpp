#include "effects/status/BuffList.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"

namespace Orvanta {

namespace {

// A parameter that can be in a nested record: "stats.owner_buff_id" is the member owner_buff_id of `stats`.
struct NestedParameter {
    NestedParameter(const Json& entry, std::string_view path)
        : Record(path.find('.') == path.npos ? entry : Member(entry, path.substr(0, path.find('.')))),
          Name(path.substr(path.find('.') + 1)) {}

    const Json& Record;
    std::string_view Name;
};

}  // namespace

BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner, std::string_view id,
    std::string_view duration) {
    BuffList buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skillId, skillLevel), "buffs")) {
        const NestedParameter buffId(entry, id), seconds(entry, duration);
        const BuffData* buff = DataManager::Buffs.Find(GetInt(buffId.Record, buffId.Name));
        if (!buff) continue;
        auto data =
            ObjectActionData::Lasting(GetFloat(seconds.Record, seconds.Name), buff->ID, target, owner);
        data.SkillId = skillId;
        data.SkillLevel = skillLevel;
        buffs.emplace_back(buff, data);
    }
    return buffs;
}

}  // namespace Orvanta
