#pragma once

#include "calls/Map.h"
#include "lobby/world/cards/MapSlotData.h"
#include "tasks/Task.h"

namespace Orvanta {

// What a list of maps is narrowed to: { "mapMode", "Main" }, { "difficulty", "Easy" }, { "tags", "wire, jump" }, { "favorites" },
// { "official" }, and of one's own { "publishStatus", "Created" }. An empty one lets all maps through.
struct MapFilter {
    std::string Property, Value;

    friend bool operator==(const MapFilter&, const MapFilter&) = default;
};

struct MapSortOption {
    std::string SortBy;  // by what, as the backend names it: "likes"
    bool SortDesc = true;
};

// Where the lists of the browser come from. Each call asks the backend anew.
namespace MapListProvider {

// Everybody's maps that pass all filters, in the backend's order, and those of the game's own that it doesn't know.
Task<MapList> GetMapList(std::vector<MapFilter> filters, MapSortOption sort);
Task<MapList> GetFeaturedMapList();
// The player's own, also those not saved yet.
Task<MapList> GetMyMapList(std::vector<MapFilter> filters, MapSortOption sort);
// Those whose name or creator has the keyword in it.
Task<MapList> Search(Frontend::SearchCriteria criteria, std::string keyword);

// Those that the game itself brings can be raced on whatever the backend says. An empty mode stands for all.
void AddOfficialMaps(MapList& maps, const std::string& mode);
// The backend knows them by another name than those who play in another language.
void SortByName(MapList& maps, bool descends = false);

}  // namespace MapListProvider

}  // namespace Orvanta
