#include "data/skills/stats/StatFinder.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "foundations/DebugPrint.h"
#include "foundations/Parameters.h"

namespace Orvanta {

std::vector<StatFindData> BuffStatFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> found;
    for (const std::string prefix : {"", "owner_"}) {
        const int id = GetInt(buff, prefix + "buff_id");
        const BuffData* data = id > 0 ? DataManager::Buffs.Find(id) : nullptr;
        if (!data) continue;
        const std::string durationName = prefix + "buff_duration";
        if (buff.contains(durationName))
            found.push_back({Format("{0}_{1}", TargetKey(), data->Type), path + "." + durationName});
        else
            DebugPrint::LogError("SkillStat", "{0} has no {1}", path, durationName);
    }
    return found;
}

std::vector<StatFindData> BuffNumberFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> found;
    for (const auto& [name, value] : buff.items()) {
        const std::string valuePath = path + "." + name;
        if (value.is_number()) found.push_back({Format("{0}_{1}", TargetKey(), name), valuePath});
        if (!value.is_object()) continue;
        for (const StatFindData& duration : BuffStatFinder().GetStatFindData(value, valuePath))
            found.push_back(duration);
        for (const StatFindData& number : GetStatFindData(value, valuePath)) found.push_back(number);
    }
    return found;
}

}  // namespace Orvanta
