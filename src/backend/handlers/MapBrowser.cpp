#include <algorithm>
#include <array>
#include <functional>
#include <tuple>

#include "calls/Map.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "data/maps/OfficialMaps.h"
#include "rules/Names.h"
#include "rules/maps/Maps.h"
#include "rules/maps/UserMaps.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

using MapList = std::vector<Commons::MapEntry>;

// Approximate limits for the number of players' maps in a list and in a search result. A response with
// thousands of maps would be too large, and players don't scroll that far.
constexpr size_t MaxListed = 200, MaxFound = 100;

// Returns whether the map has all properties that the request asks for. Empty fields of the request fit any
// map, and so does the mode "All". The fields `creatorid` and `docids` are checked only for the types of
// requests that have them.
bool IsWanted(const Commons::MapEntry& map, const auto& request) {
    const auto fits = [](const std::string& wanted, const std::string& value) {
        return wanted.empty() || wanted == value;
    };
    const auto fitsTag = [&map](const std::string& tag) {
        return tag.empty() || std::count(map.tags().begin(), map.tags().end(), tag);
    };
    if constexpr (requires { request.creatorid(); })
        if (!fits(request.creatorid(), map.creatorid())) return false;
    if constexpr (requires { request.docids(); })
        if (!request.docids().empty() && !std::ranges::count(request.docids(), map.docid())) return false;
    return (request.mapmode() == "All" || fits(request.mapmode(), map.mapmode())) &&
           fits(request.difficulty(), map.difficulty()) && std::ranges::all_of(request.tags(), fitsTag);
}

// Reads the sort order, whose key is "published", "likes", "challenges", "finishes" or "name". Without a key,
// the newest maps come first.
MapOrder OrderOf(const auto& request) {
    const auto key = EnumFromName<MapOrder::Key>(request.sortby());
    return {.By = key.value_or(MapOrder::Key::published),
        .Descends = request.sortdesc() || request.sortby().empty()};
}

// Returns the number by which the maps are sorted; 0 if they are sorted by something else.
int64_t CountFor(MapOrder::Key key, const Commons::MapEntry& map) {
    if (key == MapOrder::Key::likes) return map.likes();
    if (key == MapOrder::Key::challenges) return map.challenges();
    if (key == MapOrder::Key::finishes) return map.finishes();
    return 0;
}

// Sorts the maps by the key of `order`, and maps with the same value by the time of their publication.
// `order.Descends` applies to both.
void Sort(MapList& maps, const MapOrder& order) {
    const auto valueOf = [&order](const Commons::MapEntry& map) {
        const std::string name = order.By == MapOrder::Key::name ? Lower(map.mapname()) : "";
        return std::tuple(name, CountFor(order.By, map), map.publishdata().publisheddate().seconds());
    };
    if (order.Descends)
        std::ranges::stable_sort(maps, std::greater(), valueOf);
    else
        std::ranges::stable_sort(maps, std::less(), valueOf);
}

// Returns the game's own race maps, with the numbers of runs and likes of each.
MapList OfficialMaps(const Account& account) {
    MapList maps = OfficialRaceMaps();
    for (Commons::MapEntry& map : maps) AddCounts(account, map);
    return maps;
}

// Adds the published maps with these ids that `maps` doesn't contain yet. Each id needs a database query, so
// only the last 100 ids are used.
void AddMapsWithIds(
    const Account& account, const google::protobuf::RepeatedPtrField<std::string>& docIds, MapList& maps) {
    constexpr int maxIds = 100;
    const int firstIndex = std::max(0, docIds.size() - maxIds);
    for (int i = firstIndex; i < docIds.size(); ++i) {
        const bool isListed = std::ranges::count(maps, docIds[i], &Commons::MapEntry::docid) > 0;
        if (isListed) continue;
        const auto map = FindUserMap(account, docIds[i]);
        if (map && map->publishdata().has_publisheddate()) maps.push_back(*map);
    }
}

// Returns published maps of players, followed by the game's own maps. If the request names a creator, the
// result has all published maps of this creator. Otherwise, it has only the first MaxListed maps of players,
// sorted by `order`. The caller must still filter the result with IsWanted.
MapList PublishedAndOfficialMaps(const Account& account, const auto& request, const MapOrder& order) {
    auto mode = EnumFromName<ModeType>(request.mapmode());
    if (mode == ModeType::All) mode.reset();
    MapList maps = request.creatorid().empty() ? PublishedMaps(account, mode, order, MaxListed)
                                               : PublishedMapsOf(account, request.creatorid());
    std::ranges::move(OfficialMaps(account), std::back_inserter(maps));
    return maps;
}

// Filters the sorted maps as the request asks, and adds the requested part of them to the response. A request
// without a limit gets all maps from its offset on.
void FillPage(MapList maps, const auto& request, auto& response) {
    std::erase_if(maps, [&](const Commons::MapEntry& map) { return !IsWanted(map, request); });
    const int count = int(maps.size());
    const int begin = std::clamp(request.offset(), 0, count);
    const int end = request.limit() > 0 ? begin + std::min(request.limit(), count - begin) : count;
    std::move(maps.begin() + begin, maps.begin() + end,
        google::protobuf::RepeatedFieldBackInserter(response.mutable_maps()));
    response.set_nextoffset(end);
}

void ListCommunityMaps(Account& account, const Frontend::ListCommunityMapsRequest& request,
    Frontend::ListCommunityMapsResponse& response) {
    MapList maps = PublishedAndOfficialMaps(account, request, OrderOf(request));
    // Clients filter this list to show the player's favourite maps, so it must contain them.
    AddMapsWithIds(account, account.State.favoritemaps(), maps);
    Sort(maps, OrderOf(request));
    FillPage(std::move(maps), request, response);
}
const CallHandler listCommunityMaps(Calls::Map::ListCommunityMaps, ListCommunityMaps);

void ListFeaturedMaps(Account& account, const Frontend::ListFeaturedMapsRequest& request,
    Frontend::ListFeaturedMapsResponse& response) {
    MapList maps = OfficialMaps(account);
    for (Commons::MapEntry& map : maps) {
        Commons::MapPublishData& history = *map.mutable_publishdata();
        *history.mutable_featureddate() = history.publisheddate();
    }
    Sort(maps, OrderOf(request));
    FillPage(std::move(maps), request, response);
}
const CallHandler listFeaturedMaps(Calls::Map::ListFeaturedMaps, ListFeaturedMaps);

void ListMyMaps(
    Account& account, const Frontend::ListMyMapsRequest& request, Frontend::ListMyMapsResponse& response) {
    MapList maps = OwnMaps(account);
    // OwnMaps begins with the map that was saved last. Sort can't do this, because it compares the dates of
    // publication, which unpublished maps don't have.
    const MapOrder order = OrderOf(request);
    if (order.By != MapOrder::Key::published)
        Sort(maps, order);
    else if (!order.Descends)
        std::ranges::reverse(maps);
    FillPage(std::move(maps), request, response);
}
const CallHandler listMyMaps(Calls::Map::ListMyMaps, ListMyMaps);

// Returns the map's names in all languages, for searches. The backend doesn't know the player's language.
std::string NamesOf(const Commons::MapEntry& map) {
    const LocalizationData* title = OfficialMapTitle(map.mapname());
    return title ? Format("{0}\n{1}\n{2}", map.mapname(), title->EN_US, title->KO_KR) : map.mapname();
}

// Returns the maps of creators whose tag contains the text.
MapList FindMapsByCreatorTag(const Account& account, const std::string& text) {
    MapList found;
    for (const std::string& creatorId : FindByName(account.Store, NameKind::Player, text, MaxFound)) {
        if (found.size() >= MaxFound) break;
        std::ranges::move(PublishedMapsOf(account, creatorId), std::back_inserter(found));
    }
    return found;
}

MapList FindMapsByName(const Account& account, const std::string& text) {
    MapList found;
    for (const std::string& docId : FindByName(account.Store, NameKind::Map, text, MaxFound))
        if (const auto map = FindUserMap(account, docId)) found.push_back(*map);
    return found;
}

MapList SearchUserMaps(const Account& account, const Frontend::SearchMapRequest& request) {
    switch (request.criteria()) {
        case Frontend::CREATOR_ID:
            return PublishedMapsOf(account, request.value());
        case Frontend::CREATOR_TAG:
            return FindMapsByCreatorTag(account, request.value());
        default:
            return FindMapsByName(account, request.value());
    }
}

void SearchMap(
    Account& account, const Frontend::SearchMapRequest& request, Frontend::SearchMapResponse& response) {
    const bool isByName = request.criteria() == Frontend::MAP_NAME || request.criteria() == Frontend::UNKNOWN;
    const auto lacksText = [&, text = Lower(request.value())](const Commons::MapEntry& map) {
        return Lower(isByName ? NamesOf(map) : map.creatorid()).find(text) == std::string::npos;
    };
    MapList maps = OfficialMaps(account);
    std::erase_if(maps, lacksText);
    std::ranges::move(SearchUserMaps(account, request), std::back_inserter(maps));
    std::ranges::move(maps, google::protobuf::RepeatedFieldBackInserter(response.mutable_maps()));
}
const CallHandler searchMap(Calls::Map::SearchMap, SearchMap);

// Returns a random map that fits the request: one of the game's own, or a published map of a player. The
// response is empty if there is none.
void GetRandomMap(Account& account, const Frontend::GetRandomMapRequest& request,
    Frontend::GetRandomMapResponse& response) {
    // PublishedAndOfficialMaps may return only a part of the players' maps. The random sort key decides which
    // part: the newest, the most liked or the most played maps.
    const std::array sortKeys{MapOrder::Key::published, MapOrder::Key::likes, MapOrder::Key::challenges};
    MapList candidates = PublishedAndOfficialMaps(account, request, {.By = Random().Pick(sortKeys)});
    // If the request has ids of maps, one of these must be chosen. So the candidates must contain them.
    AddMapsWithIds(account, request.docids(), candidates);
    std::erase_if(candidates, [&](const Commons::MapEntry& map) { return !IsWanted(map, request); });
    if (candidates.empty()) return;
    *response.mutable_map() = Random().Pick(candidates);
    AddLeaderboard(account, *response.mutable_map());
}
const CallHandler getRandomMap(Calls::Map::GetRandomMap, GetRandomMap);

}  // namespace
}  // namespace Orvanta::Backend
