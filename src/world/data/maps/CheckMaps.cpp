#include "data/maps/CheckMaps.h"

#include <map>

#include "data/maps/MapTitle.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/ThemeData.h"
#include "data/tables/RowLocation.h"

namespace Orvanta {

namespace {

class MapCheck {
public:
    std::vector<std::string> Problems;

    void CheckName(const std::string& location, const std::string& name) {
        if (name.empty())
            Problems.push_back(location + ": map_name is empty; write a map's name there");
        else if (_areMapsBuilt && !_officialMaps.contains(name))
            Problems.push_back(Format(
                "{0}: no drawing has the name '{1}'; write the name as in the drawing", location, name));
        else if (!OfficialMapTitle(name) && !IsAddedMap(name))  // added maps don't need a title
            Problems.push_back(
                Format("{0}: LocalizationData.tsv doesn't say what '{1}' is called in each language; add {2}",
                    location, name, OfficialMapKey(name)));
    }

    void CheckSoloMap(std::string_view table, const SoloMapData& map) {
        const std::string location = RowLocation(table, map.DocId);
        CheckName(location, map.MapName);
        const bool hasTime = map.TimeLimit > 0;
        if (!hasTime)
            Problems.push_back(
                Format("{0}: nobody can run for {1} s; raise time_limit", location, map.TimeLimit));
        const auto [firstUse, isNew] = _tablesByDocId.try_emplace(map.DocId, table);
        if (!isNew)
            Problems.push_back(
                Format("{0}: {1} has this id too; choose another one", location, firstUse->second));
    }

private:
    const std::set<std::string> _officialMaps = OfficialMaps();
    const bool _areMapsBuilt = !_officialMaps.empty();  // false in the program that builds them
    std::map<std::string, std::string_view> _tablesByDocId;
};

}  // namespace

std::vector<std::string> CheckMaps() {
    MapCheck check;
    for (const auto& [id, map] : DataManager::Maps) check.CheckName(RowLocation("Maps", id), map.MapName);
    for (const auto* table : {&DataManager::Stages, &DataManager::DailyPuzzles, &DataManager::ChallengeMaps})
        for (const auto& [docId, map] : *table) check.CheckSoloMap(table->Name, map);
    return std::move(check.Problems);
}

}  // namespace Orvanta
