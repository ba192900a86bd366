/*
 * Checks the map tables and collects a message for each mistake. One MapCheck goes through all the
 * tables, because it remembers the document ids seen so far and so finds ids that two tables
 * share. Maps gets only the name check; the solo tables also get checks of time limits and ids.
 */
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

    void CheckMapName(const std::string& location, const std::string& mapName) {
        // Without built maps, the set is empty and every name would seem unknown, so this test is
        // skipped then.
        const bool isUnknown = _areMapsBuilt && !_officialMaps.contains(mapName);
        // The first mistake that applies ends the chain, so a name gets at most one message.
        if (mapName.empty())
            Problems.push_back(location + ": map_name is empty; write a map's name there");
        else if (isUnknown)
            Problems.push_back(Format(
                "{0}: no drawing has the name '{1}'; write the name as in the drawing", location, mapName));
        else if (!OfficialMapTitle(mapName) && !IsAddedMap(mapName))  // added maps don't need a title
            Problems.push_back(
                Format("{0}: LocalizationData.tsv doesn't say what '{1}' is called in each language; add {2}",
                    location, mapName, OfficialMapKey(mapName)));
    }

    void CheckSoloMap(std::string_view table, const SoloMapData& map) {
        const std::string location = RowLocation(table, map.DocId);
        CheckMapName(location, map.MapName);
        if (map.TimeLimit <= 0)
            Problems.push_back(
                Format("{0}: nobody can run for {1} s; raise time_limit", location, map.TimeLimit));
        // try_emplace keeps the first table that used the id, so the message for a later duplicate
        // can name it.
        const auto [entry, isNewId] = _tablesByDocId.try_emplace(map.DocId, table);
        if (!isNewId)
            Problems.push_back(
                Format("{0}: {1} has this id too; choose another one", location, entry->second));
    }

private:
    const std::set<std::string> _officialMaps = OfficialMaps();  // their names
    // Must stay declared after _officialMaps, because members are initialized in the order of
    // their declaration.
    const bool _areMapsBuilt = !_officialMaps.empty();           // false in the program that builds them
    std::map<std::string, std::string_view> _tablesByDocId;
};

}  // namespace

std::vector<std::string> CheckMaps() {
    MapCheck check;
    for (const auto& [id, map] : DataManager::Maps) check.CheckMapName(RowLocation("Maps", id), map.MapName);
    // With a shared id, the table later in this list gets the message, and the earlier one is
    // named in it.
    for (const auto* table : {&DataManager::Stages, &DataManager::DailyPuzzles, &DataManager::ChallengeMaps})
        for (const auto& [docId, map] : *table) check.CheckSoloMap(table->Name, map);
    // A member of a local object isn't moved implicitly on return; without std::move the vector
    // would be copied.
    return std::move(check.Problems);
}

}  // namespace Orvanta
