#include "data/skills/stats/StatFinder.h"

#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "foundations/DebugPrint.h"
#include "foundations/Parameters.h"

namespace Orvanta {

std::vector<StatFindData> BuffStatFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> found;
    for (const std::string owner : {"", "owner_"}) {
        const int id = GetInt(buff, owner + "buff_id");
        const BuffData* data = id > 0 ? DataManager::Buffs.Find(id) : nullptr;
        if (!data) continue;
        const std::string duration = owner + "buff_duration";
        if (buff.contains(duration))
            found.push_back({Format("{0}_{1}", TargetKey(), data->Type), path + "." + duration});
        else
            DebugPrint::LogError("SkillStat", "{0} has no {1}", path, duration);
    }
    return found;
}

std::vector<StatFindData> BuffNumberFinder::GetStatFindData(const Json& buff, const std::string& path) const {
    std::vector<StatFindData> found;
    for (const auto& [name, value] : buff.items()) {
        const std::string place = path + "." + name;
        if (value.is_number()) found.push_back({Format("{0}_{1}", TargetKey(), name), place});
        if (!value.is_object()) continue;
        for (const StatFindData& duration : BuffStatFinder().GetStatFindData(value, place))
            found.push_back(duration);
        for (const StatFindData& number : GetStatFindData(value, place)) found.push_back(number);
    }
    return found;
}

}  // namespace Orvanta
