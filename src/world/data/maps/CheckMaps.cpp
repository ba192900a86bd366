#include "data/maps/CheckMaps.h"

#include <map>

#include "data/maps/MapTitle.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/ThemeData.h"
#include "data/tables/PlaceOf.h"

namespace Orvanta {

std::vector<std::string> CheckMaps() {
    std::vector<std::string> problems;
    const std::set<std::string> maps = OfficialMaps();
    const bool areBuilt = !maps.empty();  // false in the program that builds them
    const auto checkName = [&](const std::string& row, const std::string& name) {
        if (name.empty())
            problems.push_back(row + ": map_name is empty; write a map's name there");
        else if (areBuilt && !maps.contains(name))
            problems.push_back(
                Format("{0}: no drawing has the name '{1}'; write it as it stands there", row, name));
        else if (!OfficialMapTitle(name) && !IsAddedMap(name))  // added maps don't need a title
            problems.push_back(
                Format("{0}: LocalizationData.tsv doesn't say what '{1}' is called in each language; add {2}",
                    row, name, OfficialMapKey(name)));
    };
    for (const auto& [id, map] : DataManager::Maps) checkName(PlaceOf("Maps", id), map.MapName);

    std::map<std::string, std::string_view> tableOf;
    for (const auto* table : {&DataManager::Stages, &DataManager::DailyPuzzles, &DataManager::ChallengeMaps})
        for (const auto& [docId, map] : *table) {
            const std::string row = PlaceOf(table->Name, docId);
            checkName(row, map.MapName);
            if (!(map.TimeLimit > 0))
                problems.push_back(
                    Format("{0}: nobody can run for {1} s; raise time_limit", row, map.TimeLimit));
            const auto [first, isNew] = tableOf.try_emplace(docId, table->Name);
            if (!isNew)
                problems.push_back(
                    Format("{0}: {1} has this id too; choose another one", row, first->second));
        }
    return problems;
}

}  // namespace Orvanta
