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

// The maximum numbers of players' maps in a list and in a search result. Players don't scroll further, and a
// response with thousands of maps would be too large.
constexpr size_t LongestList = 200, MostFound = 100;

template <class Request>
bool IsWanted(const Commons::MapEntry& map, const Request& wanted) {
    const auto isAnyOr = [](const std::string& wish, const std::string& value) {
        return wish.empty() || wish == value;
    };
    const auto hasTag = [&map](const std::string& tag) {
        return tag.empty() || std::count(map.tags().begin(), map.tags().end(), tag);
    };
    if constexpr (requires { wanted.creatorid(); })
        if (!isAnyOr(wanted.creatorid(), map.creatorid())) return false;
    if constexpr (requires { wanted.docids(); })
        if (!wanted.docids().empty() && !std::ranges::count(wanted.docids(), map.docid())) return false;
    return (wanted.mapmode() == "All" || isAnyOr(wanted.mapmode(), map.mapmode())) &&
           isAnyOr(wanted.difficulty(), map.difficulty()) && std::ranges::all_of(wanted.tags(), hasTag);
}

// Reads the sort order, whose key is "published", "likes", "challenges", "finishes" or "name". Without a key,
// the newest maps come first.
template <class Request>
MapOrder OrderOf(const Request& wanted) {
    const auto key = EnumFromName<MapOrder::Key>(wanted.sortby());
    return {key.value_or(MapOrder::Key::published), wanted.sortdesc() || wanted.sortby().empty()};
}

void Sort(MapList& maps, const MapOrder& order) {
    using enum MapOrder::Key;
    const auto valueOf = [&order](const Commons::MapEntry& map) {
        const int64_t count = order.By == likes        ? map.likes()
                              : order.By == challenges ? map.challenges()
                              : order.By == finishes   ? map.finishes()
                                                       : 0;
        return std::tuple(
            order.By == name ? Lower(map.mapname()) : "", count, map.publishdata().publisheddate().seconds());
    };
    if (order.Descends)
        std::ranges::stable_sort(maps, std::greater(), valueOf);
    else
        std::ranges::stable_sort(maps, std::less(), valueOf);
}

// Returns the game's own race maps with their counts.
MapList OfficialMaps(const Account& account) {
    MapList maps = OfficialRaceMaps();
    for (Commons::MapEntry& map : maps) AddCounts(account, map);
    return maps;
}

// Adds the published maps with these ids that aren't in the list yet. Looks only at the last 100 ids.
void AddMissing(
    const Account& account, const google::protobuf::RepeatedPtrField<std::string>& docIds, MapList& maps) {
    constexpr int most = 100;
    for (int i = std::max(0, docIds.size() - most); i < docIds.size(); ++i) {
        if (std::ranges::count(maps, docIds[i], &Commons::MapEntry::docid)) continue;
        const auto map = FindUserMap(account, docIds[i]);
        if (map && map->publishdata().has_publisheddate()) maps.push_back(*map);
    }
}

// Returns the game's own maps and published maps of players: those of one creator, or else the first ones in
// this order.
template <class Request>
MapList EverybodysMaps(const Account& account, const Request& wanted, const MapOrder& order) {
    auto mode = EnumFromName<ModeType>(wanted.mapmode());
    if (mode == ModeType::All) mode.reset();
    MapList maps = wanted.creatorid().empty() ? PublishedMaps(account, mode, order, LongestList)
                                              : PublishedMapsOf(account, wanted.creatorid());
    std::ranges::move(OfficialMaps(account), std::back_inserter(maps));
    return maps;
}

template <class Request, class Response>
void List(MapList maps, const Request& wanted, Response& response) {
    std::erase_if(maps, [&](const Commons::MapEntry& map) { return !IsWanted(map, wanted); });
    Sort(maps, OrderOf(wanted));
    const int count = int(maps.size()), first = std::clamp(wanted.offset(), 0, count);
    const int last = wanted.limit() > 0 ? first + std::min(wanted.limit(), count - first) : count;
    std::move(maps.begin() + first, maps.begin() + last,
        google::protobuf::RepeatedFieldBackInserter(response.mutable_maps()));
    response.set_nextoffset(last);
}

void ListCommunityMaps(Account& account, const Frontend::ListCommunityMapsRequest& request,
    Frontend::ListCommunityMapsResponse& response) {
    MapList maps = EverybodysMaps(account, request, OrderOf(request));
    // Clients find the player's favourites in this list.
    AddMissing(account, account.State.favoritemaps(), maps);
    List(std::move(maps), request, response);
}
const CallHandler listCommunityMaps(Calls::Map::ListCommunityMaps, ListCommunityMaps);

void ListFeaturedMaps(Account& account, const Frontend::ListFeaturedMapsRequest& request,
    Frontend::ListFeaturedMapsResponse& response) {
    MapList maps = OfficialMaps(account);
    for (Commons::MapEntry& map : maps) {
        Commons::MapPublishData& history = *map.mutable_publishdata();
        *history.mutable_featureddate() = history.publisheddate();
    }
    List(std::move(maps), request, response);
}
const CallHandler listFeaturedMaps(Calls::Map::ListFeaturedMaps, ListFeaturedMaps);

void ListMyMaps(
    Account& account, const Frontend::ListMyMapsRequest& request, Frontend::ListMyMapsResponse& response) {
    List(OwnMaps(account), request, response);
}
const CallHandler listMyMaps(Calls::Map::ListMyMaps, ListMyMaps);

// Returns the map's names in all languages, because the backend doesn't know the player's language.
std::string NamesOf(const Commons::MapEntry& map) {
    const LocalizationData* title = OfficialMapTitle(map.mapname());
    return title ? Format("{0}\n{1}\n{2}", map.mapname(), title->EN_US, title->KO_KR) : map.mapname();
}

MapList SearchUserMaps(const Account& account, const Frontend::SearchMapRequest& wanted) {
    if (wanted.criteria() == Frontend::CREATOR_ID) return PublishedMapsOf(account, wanted.value());
    MapList found;
    if (wanted.criteria() == Frontend::CREATOR_TAG) {
        for (const std::string& player : FindByName(account.Store, Named::Player, wanted.value(), MostFound))
            if (found.size() < MostFound)
                std::ranges::move(PublishedMapsOf(account, player), std::back_inserter(found));
    } else {
        for (const std::string& map : FindByName(account.Store, Named::Map, wanted.value(), MostFound))
            if (const auto entry = FindUserMap(account, map)) found.push_back(*entry);
    }
    return found;
}

void SearchMap(
    Account& account, const Frontend::SearchMapRequest& request, Frontend::SearchMapResponse& response) {
    const bool isByName = request.criteria() == Frontend::MAP_NAME || request.criteria() == Frontend::UNKNOWN;
    const auto isOther = [&, wanted = Lower(request.value())](const Commons::MapEntry& map) {
        return Lower(isByName ? NamesOf(map) : map.creatorid()).find(wanted) == std::string::npos;
    };
    MapList maps = OfficialMaps(account);
    std::erase_if(maps, isOther);
    std::ranges::move(SearchUserMaps(account, request), std::back_inserter(maps));
    std::ranges::move(maps, google::protobuf::RepeatedFieldBackInserter(response.mutable_maps()));
}
const CallHandler searchMap(Calls::Map::SearchMap, SearchMap);

// If there are more than LongestList maps, picks one of the newest, the most liked or the most played ones.
void GetRandomMap(Account& account, const Frontend::GetRandomMapRequest& request,
    Frontend::GetRandomMapResponse& response) {
    using enum MapOrder::Key;
    const std::array orders{published, likes, challenges};
    MapList maps = EverybodysMaps(account, request, {Random().Pick(orders)});
    AddMissing(account, request.docids(), maps);
    std::erase_if(maps, [&](const Commons::MapEntry& map) { return !IsWanted(map, request); });
    if (maps.empty()) return;
    *response.mutable_map() = Random().Pick(maps);
    AddRecords(account, *response.mutable_map());
}
const CallHandler getRandomMap(Calls::Map::GetRandomMap, GetRandomMap);

}  // namespace
}  // namespace Orvanta::Backend
