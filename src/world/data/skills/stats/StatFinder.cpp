#include "data/skills/stats/StatFinder.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "foundations/DebugPrint.h"
#include "foundations/Parameters.h"

namespace Orvanta {

// `entry` is an element of the skill's list "buffs", or an object in such an element. Returns the path of
// each number in the skill's JSON, and the key of its row in SkillViewStat.tsv. Some numbers, such as
// "buff_id", have no row there. They are also returned, but players don't see them.
std::vector<StatFindData> BuffStatFinder::GetStatFindData(const Json& entry, const std::string& path) const {
    std::vector<StatFindData> stats = FindDurations(entry, path);
    for (const auto& [name, value] : entry.items()) {
        const std::string valuePath = path + "." + name;
        if (value.is_number()) {
            const std::string rowKey = Format("{0}_{1}", TargetKey(), name);  // such as "buffs_hp_percent"
            stats.push_back({.StatDataKey = rowKey, .ComparableValuePath = valuePath});
        } else if (value.is_object()) {  // such as "stats", which contains further numbers
            const std::vector<StatFindData> innerStats = GetStatFindData(value, valuePath);
            stats.insert(stats.end(), innerStats.begin(), innerStats.end());
        }
    }
    return stats;
}

// The entry can name two buffs: "buff_id" and, for the owner of the skill, "owner_buff_id". Returns where
// their durations are in the skill's JSON, and the keys of their rows in SkillViewStat.tsv.
std::vector<StatFindData> BuffStatFinder::FindDurations(const Json& entry, const std::string& path) const {
    std::vector<StatFindData> durations;
    for (const std::string prefix : {"", "owner_"}) {
        const int buffId = GetInt(entry, prefix + "buff_id");
        const BuffData* buff = buffId > 0 ? DataManager::Buffs.Find(buffId) : nullptr;
        if (!buff) continue;
        const std::string durationName = prefix + "buff_duration";
        if (!entry.contains(durationName)) {
            DebugPrint::LogError("SkillStat", "{0} has no {1}", path, durationName);
            continue;
        }
        // For example, the row "buffs_Stun" is for the duration of the buff Stun.
        const std::string rowKey = Format("{0}_{1}", TargetKey(), buff->Type);
        durations.push_back({.StatDataKey = rowKey, .ComparableValuePath = path + "." + durationName});
    }
    return durations;
}

}  // namespace Orvanta
