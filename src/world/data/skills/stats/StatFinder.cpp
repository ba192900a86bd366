#include "data/skills/stats/StatFinder.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "foundations/DebugPrint.h"
#include "foundations/Parameters.h"

namespace Orvanta {

std::vector<StatFindData> BuffStatFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> durations;
    for (const std::string prefix : {"", "owner_"}) {  // a buff for the target, and one for the owner
        const int buffId = GetInt(buff, prefix + "buff_id");
        const BuffData* buffData = buffId > 0 ? DataManager::Buffs.Find(buffId) : nullptr;
        if (!buffData) continue;
        const std::string durationName = prefix + "buff_duration";
        if (!buff.contains(durationName)) {
            DebugPrint::LogError("SkillStat", "{0} has no {1}", path, durationName);
            continue;
        }
        durations.push_back({.StatDataKey = Format("{0}_{1}", TargetKey(), buffData->Type),
            .ComparableValuePath = path + "." + durationName});
    }
    return durations;
}

std::vector<StatFindData> BuffNumberFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> stats;
    for (const auto& [name, value] : buff.items()) {
        const std::string valuePath = path + "." + name;
        if (value.is_number())
            stats.push_back(
                {.StatDataKey = Format("{0}_{1}", TargetKey(), name), .ComparableValuePath = valuePath});
        if (!value.is_object()) continue;
        // A buff can contain another buff. Its duration and its numbers are shown, too.
        for (const StatFindData& duration : BuffStatFinder().GetStatFindData(value, valuePath))
            stats.push_back(duration);
        for (const StatFindData& number : GetStatFindData(value, valuePath)) stats.push_back(number);
    }
    return stats;
}

}  // namespace Orvanta
