#include "lobby/world/MapListProvider.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "data/maps/ThemeData.h"
#include "lobby/world/mine/UnsavedMaps.h"

namespace Orvanta {

static bool HasFilter(const std::vector<MapFilter>& filters, std::string_view property) {
    return std::ranges::count(filters, property, &MapFilter::Property) > 0;
}

// Returns a request with the filters that the backend supports. Other filters, such as "favorites", are left
// to the caller.
static Frontend::ListCommunityMapsRequest RequestFor(
    const std::vector<MapFilter>& filters, const MapSortOption& sort) {
    Frontend::ListCommunityMapsRequest request;
    for (const MapFilter& filter : filters) {
        if (filter.Property == "mapMode") request.set_mapmode(filter.Value);
        if (filter.Property == "difficulty") request.set_difficulty(filter.Value);
        if (filter.Property == "tags")
            for (const std::string& tag : Split(filter.Value, ", ", EmptyPieces::Drop)) request.add_tags(tag);
    }
    request.set_sortby(sort.SortBy);
    request.set_sortdesc(sort.SortDesc);
    return request;
}

// Converts a map that comes with the game to an entry like those of the backend.
static Commons::MapEntry EntryOf(const MapData& official) {
    Commons::MapEntry entry;
    entry.set_creatorid(official.MapCreatorId);
    entry.set_creatortag(official.MapCreatorId);
    entry.set_mapname(official.MapName);
    entry.set_docid(Format("{0}-{1}", official.MapCreatorId, official.MapName));
    entry.set_mapmode(Format("{0}", official.ModeType));
    entry.set_difficulty(std::string(EnumName(official.Difficulty)));
    return entry;
}

void MapListProvider::AddOfficialMaps(MapList& maps, const std::string& mode) {
    for (const auto& [id, official] : DataManager::Maps) {
        const MapSlotData map{EntryOf(official)};
        const bool hasMode = mode == AllModes || mode == map.Entry.mapmode();
        const bool isInList = std::ranges::count(maps, map) > 0;
        if (hasMode && !isInList) maps.push_back(map);
    }
}

void MapListProvider::SortByName(MapList& maps, bool isDescending) {
    std::ranges::stable_sort(maps, {},
        [](const MapSlotData& map) { return Lower(MapTitle(map.Entry.creatorid(), map.Entry.mapname())); });
    if (isDescending) std::ranges::reverse(maps);
}

Task<MapList> MapListProvider::GetMapList(std::vector<MapFilter> filters, MapSortOption sort) {
    const bool onlyOfficial = HasFilter(filters, "official");
    const bool onlyFavorites = HasFilter(filters, "favorites");
    const Frontend::ListCommunityMapsRequest request = RequestFor(filters, sort);
    // AddOfficialMaps can't filter by favourites, difficulty or tags. So with such a filter, no official maps
    // are added.
    const bool canAddOfficialMaps = !onlyFavorites && request.difficulty().empty() && request.tags().empty();

    MapList maps;
    if (!onlyOfficial) {
        const auto call = FrontendServiceClient::Instance().Call(Calls::Map::ListCommunityMaps, request);
        maps = ToMapList(co_await call);
    }
    if (onlyFavorites)  // the request has no such filter
        std::erase_if(maps, [](const MapSlotData& map) { return !map.Favorites(); });
    if (canAddOfficialMaps) AddOfficialMaps(maps, request.mapmode());
    // Sorts the maps again, because the backend doesn't know their titles in the player's language.
    if (sort.SortBy == "name") SortByName(maps, sort.SortDesc);
    co_return maps;
}

Task<MapList> MapListProvider::GetFeaturedMapList() {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::ListFeaturedMaps);
    co_return ToMapList(co_await call);
}

Task<MapList> MapListProvider::GetMyMapList(std::vector<MapFilter> filters, MapSortOption sort) {
    Frontend::ListMyMapsRequest request;
    std::optional<LevelPublishStatus> wantedStatus;
    std::optional<ModeType> wantedMode;
    for (const MapFilter& filter : filters) {
        if (filter.Property == "mapMode") wantedMode = EnumFromName<ModeType>(filter.Value);
        if (filter.Property == "publishStatus") wantedStatus = EnumFromName<LevelPublishStatus>(filter.Value);
    }
    request.set_sortby(sort.SortBy);
    request.set_sortdesc(sort.SortDesc);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::ListMyMaps, request);
    MapList maps = ToMapList(co_await call);
    AddUnsavedMaps(maps);
    // AddUnsavedMaps has put the unsaved maps in front. That is right only if the newest maps come first.
    const bool isSortedByCount = sort.SortBy == "likes" || sort.SortBy == "challenges";
    if (sort.SortBy == "name") SortByName(maps, sort.SortDesc);
    if (isSortedByCount)  // other players can't like or play unsaved maps
        std::ranges::stable_partition(maps, [](const MapSlotData& map) { return !map.IsUnsaved(); });
    // The maps are filtered here, because the backend doesn't know the unsaved ones. Unsaved maps count as
    // Created.
    std::erase_if(maps, [&](const MapSlotData& map) {
        const LevelPublishStatus status = map.PublishStatus().value_or(LevelPublishStatus::Created);
        const bool hasOtherStatus = wantedStatus && status != wantedStatus;
        const bool hasOtherMode = wantedMode && map.MapMode() != wantedMode;
        return hasOtherStatus || hasOtherMode;
    });
    co_return maps;
}

Task<MapList> MapListProvider::Search(Frontend::SearchCriteria criteria, std::string keyword) {
    Frontend::SearchMapRequest request;
    request.set_criteria(criteria);
    request.set_value(keyword);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::SearchMap, request);
    co_return ToMapList(co_await call);
}

}  // namespace Orvanta
