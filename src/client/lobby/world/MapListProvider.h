#pragma once

#include "calls/Map.h"
#include "lobby/world/cards/MapSlotData.h"
#include "tasks/Task.h"

namespace Orvanta {

// A filter for maps, such as {"mapMode", "Main"}. An empty filter matches all maps. The maps of all players
// can be filtered by "mapMode", "difficulty", "tags" (with a value such as "wire, jump"), "favorites" and
// "official". The player's own maps can be filtered by "mapMode" and "publishStatus".
struct MapFilter {
    std::string Property, Value;

    friend bool operator==(const MapFilter&, const MapFilter&) = default;
};

struct MapSortOption {
    // The backend's name for the sort order, such as "likes".
    std::string SortBy;
    bool SortDesc = true;  // descending
};

// Requests lists of maps from the backend.
namespace MapListProvider {

// Returns the maps of all players that match all filters. Maps that come with the game are added if the
// backend's list lacks them, unless the filters ask for favourites, a difficulty or tags.
Task<MapList> GetMapList(std::vector<MapFilter> filters, MapSortOption sort);
Task<MapList> GetFeaturedMapList();
// Returns the player's own maps, including those that are only stored on this device.
Task<MapList> GetMyMapList(std::vector<MapFilter> filters = {}, MapSortOption sort = {});
// Returns the maps that match the keyword. `criteria` says what to compare with it: the name of the map, its
// creator's tag, such as "Kim#0001", or its creator's id.
Task<MapList> Search(Frontend::SearchCriteria criteria, std::string keyword);

constexpr const char* AllModes = "";
// Adds the maps that come with the game, unless the list already contains them. They can be played even if
// the backend doesn't list them. `mode` is the name of a ModeType, or AllModes.
void AddOfficialMaps(MapList& maps, const std::string& mode);
// Sorts the maps by their titles in the player's language, which the backend's order doesn't consider.
void SortByName(MapList& maps, bool isDescending = false);

}  // namespace MapListProvider

}  // namespace Orvanta
