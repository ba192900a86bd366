#include "data/skills/stats/StatFinder.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "foundations/DebugPrint.h"
#include "foundations/Parameters.h"

namespace Orvanta {

// Returns the duration of the buff that the target gets, and of the buff that the owner gets.
std::vector<StatFindData> BuffStatFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> durations;
    for (const std::string prefix : {"", "owner_"}) {  // "buff_id" for the target, then "owner_buff_id"
        const int buffId = GetInt(buff, prefix + "buff_id");
        const BuffData* buffData = buffId > 0 ? DataManager::Buffs.Find(buffId) : nullptr;
        if (!buffData) continue;
        const std::string durationName = prefix + "buff_duration";
        if (!buff.contains(durationName)) {
            DebugPrint::LogError("SkillStat", "{0} has no {1}", path, durationName);
            continue;
        }
        // Such as "buffs_Stun". The row of SkillViewStat.tsv with this key says how players see the duration.
        const std::string rowKey = Format("{0}_{1}", TargetKey(), buffData->Type);
        durations.push_back({.StatDataKey = rowKey, .ComparableValuePath = path + "." + durationName});
    }
    return durations;
}

// Returns all numbers of a buff. Players see only those for which SkillViewStat.tsv has a row.
std::vector<StatFindData> BuffNumberFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> stats;
    for (const auto& [name, value] : buff.items()) {
        const std::string valuePath = path + "." + name;
        if (value.is_number()) {
            const std::string rowKey = Format("{0}_{1}", TargetKey(), name);  // such as "buffs_hp_percent"
            stats.push_back({.StatDataKey = rowKey, .ComparableValuePath = valuePath});
        }
        if (!value.is_object()) continue;
        // A buff can contain another buff. Callers find only the duration of the outer buff themselves.
        const std::vector<StatFindData> innerDurations = BuffStatFinder().GetStatFindData(value, valuePath);
        const std::vector<StatFindData> innerNumbers = GetStatFindData(value, valuePath);
        stats.insert(stats.end(), innerDurations.begin(), innerDurations.end());
        stats.insert(stats.end(), innerNumbers.begin(), innerNumbers.end());
    }
    return stats;
}

}  // namespace Orvanta
