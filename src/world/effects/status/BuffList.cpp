#include "effects/status/BuffList.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"

namespace Orvanta {

namespace {

// Returns the record that contains a field: the member `stats` of the entry for "stats.buff_id", or the entry
// itself for "buff_id".
const Json& RecordWith(std::string_view field, const Json& entry) {
    const size_t dot = field.find('.');
    return dot == field.npos ? entry : Member(entry, field.substr(0, dot));
}

// Returns "buff_id" for both "stats.buff_id" and "buff_id".
std::string_view NameInRecord(std::string_view field) {
    const size_t dot = field.find('.');
    return dot == field.npos ? field : field.substr(dot + 1);
}

}  // namespace

BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner,
    std::string_view idField, std::string_view durationField) {
    BuffList buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skillId, skillLevel), "buffs")) {
        const int buffId = GetInt(RecordWith(idField, entry), NameInRecord(idField));
        const BuffData* buff = DataManager::Buffs.Find(buffId);
        if (!buff) continue;
        const float seconds = GetFloat(RecordWith(durationField, entry), NameInRecord(durationField));
        auto data = ObjectActionData::Lasting(seconds, buffId, target, owner);
        data.SkillId = skillId;
        data.SkillLevel = skillLevel;
        buffs.emplace_back(buff, data);
    }
    return buffs;
}

}  // namespace Orvanta
