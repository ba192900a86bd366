#include "effects/status/BuffList.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"

namespace Orvanta {

namespace {

struct Field {
    const Json& Record;  // the JSON object that contains the field
    std::string_view Name;
};

// Finds a field of an entry. The path "buff_id" means a member of the entry itself, and "stats.buff_id" a
// member of its record `stats`.
Field FindField(const Json& entry, std::string_view path) {
    const size_t dot = path.find('.');
    if (dot == path.npos) return {entry, path};
    return {Member(entry, path.substr(0, dot)), path.substr(dot + 1)};
}

int GetIntAt(const Json& entry, std::string_view path) {
    const Field field = FindField(entry, path);
    return GetInt(field.Record, field.Name);
}
float GetFloatAt(const Json& entry, std::string_view path) {
    const Field field = FindField(entry, path);
    return GetFloat(field.Record, field.Name);
}

}  // namespace

// An entry of the skill's list "buffs" can contain one buff for the target ("buff_id") and another one for
// the owner of the skill ("owner_buff_id"). `idField` and `durationField` select one of them.
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner,
    std::string_view idField, std::string_view durationField) {
    BuffList buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skillId, skillLevel), "buffs")) {
        const int buffId = GetIntAt(entry, idField);
        const BuffData* buff = DataManager::Buffs.Find(buffId);
        if (!buff) continue;
        const float seconds = GetFloatAt(entry, durationField);
        auto data = ObjectActionData::Lasting(seconds, buffId, target, owner);
        data.SkillId = skillId;
        data.SkillLevel = skillLevel;
        buffs.emplace_back(buff, data);
    }
    return buffs;
}

}  // namespace Orvanta
