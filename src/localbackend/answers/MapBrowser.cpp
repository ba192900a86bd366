/*
 * Lists, searches and picks maps for the client's map browser. The listing calls differ only in
 * the maps they start from; List then filters them with IsWanted, orders them with Sort and cuts
 * out one page. SearchMap and GetRandomMap go their own way over the same maps as the community
 * list. Entries are worked on as copies, and the player's records are added as late as possible
 * because reading them is the costly part.
 */
#include <algorithm>
#include <span>

#include "calls/Map.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "level/format/UserLevelMetaData.h"
#include "rules/maps/Maps.h"
#include "rules/maps/UserMaps.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

using MapList = std::vector<Commons::MapEntry>;

// Those that players have published, and the game's own.
MapList EverybodysMaps(const Account& account) {
    MapList maps = PublishedMaps(account);
    // The game's own maps come after the published ones, and as the sort is stable they stay there
    // among equals.
    std::ranges::move(Races(), std::back_inserter(maps));
    return maps;
}

// Serves several request types: a field that a type lacks is skipped when the template is
// compiled. An empty wish lets every map through, but of several tags a map needs all. Mode "All"
// with the tags "short" and "" finds maps of any mode that are tagged "short".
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

// Any other key, also an empty or unknown one, means the date of publishing.
int64_t SortValue(const Commons::MapEntry& map, const std::string& key) {
    if (key == "likes") return map.likes();
    if (key == "challenges") return map.challenges();
    if (key == "finishes") return map.finishes();
    return map.publishdata().publisheddate().seconds();
}

// By "published", "likes", "challenges", "finishes" or "name". The newest come first if the client doesn't care.
void Sort(MapList& maps, const std::string& key, bool descends) {
    const auto sort = [&](const auto& valueOf) {
        // Turning the comparison round, rather than reversing the sorted list, keeps equal maps in
        // their old order in both directions.
        if (descends || key.empty())
            std::ranges::stable_sort(maps, std::greater(), valueOf);
        else
            std::ranges::stable_sort(maps, std::less(), valueOf);
    };
    if (key == "name")
        sort([](const Commons::MapEntry& map) { return Lower(map.mapname()); });
    else
        sort([&key](const Commons::MapEntry& map) { return SortValue(map, key); });
}

// There may be thousands, so records are only read of those that are shown, unless their order depends on them.
template <class Request, class Response>
void List(const Account& account, MapList maps, const Request& wanted, Response& response) {
    std::erase_if(maps, [&](const Commons::MapEntry& map) { return !IsWanted(map, wanted); });
    const std::string& order = wanted.sortby();
    const bool isByRecords = order == "likes" || order == "challenges" || order == "finishes";
    const auto addRecords = [&account](Commons::MapEntry& map) { AddRecords(account, map); };
    // Likes, challenges and finishes are filled in by AddRecords, so for these orders it has to
    // run over all maps before Sort.
    if (isByRecords) std::ranges::for_each(maps, addRecords);
    Sort(maps, order, wanted.sortdesc());

    // With 45 maps, offset 40 and limit 20 this shows 40 up to 45, and nextoffset becomes 45. An
    // offset beyond the end gives an empty page, a negative one starts at 0, and without a
    // positive limit all the rest is shown. Taking the smaller of limit and rest before adding
    // keeps a huge limit from overflowing.
    const int count = int(maps.size()), first = std::clamp(wanted.offset(), 0, count);
    const int last = wanted.limit() > 0 ? first + std::min(wanted.limit(), count - first) : count;
    const std::span shown = std::span(maps).subspan(size_t(first), size_t(last - first));
    // The span looks into maps, so the records land in the entries that are copied into the
    // response next.
    if (!isByRecords) std::ranges::for_each(shown, addRecords);
    response.mutable_maps()->Assign(shown.begin(), shown.end());
    response.set_nextoffset(last);
}

void ListCommunityMaps(Account& account, const Frontend::ListCommunityMapsRequest& request,
    Frontend::ListCommunityMapsResponse& response) {
    List(account, EverybodysMaps(account), request, response);
}
const Answer listCommunityMaps(Calls::Map::ListCommunityMaps, ListCommunityMaps);

void ListFeaturedMaps(Account& account, const Frontend::ListFeaturedMapsRequest& request,
    Frontend::ListFeaturedMapsResponse& response) {
    MapList maps = Races();
    for (Commons::MapEntry& map : maps) {
        Commons::MapPublishData& history = *map.mutable_publishdata();
        *history.mutable_featureddate() = history.publisheddate();
    }
    List(account, std::move(maps), request, response);
}
const Answer listFeaturedMaps(Calls::Map::ListFeaturedMaps, ListFeaturedMaps);

void ListMyMaps(
    Account& account, const Frontend::ListMyMapsRequest& request, Frontend::ListMyMapsResponse& response) {
    List(account, OwnMaps(account), request, response);
}
const Answer listMyMaps(Calls::Map::ListMyMaps, ListMyMaps);

// In all languages, as nobody here knows the player's.
std::string NamesOf(const Commons::MapEntry& map) {
    const LocalizationData* title =
        map.creatorid() == OfficialCreatorId ? OfficialMapTitle(map.mapname()) : nullptr;
    // The line breaks keep a search from matching the end of one name together with the start of
    // the next.
    return title ? Format("{0}\n{1}\n{2}", map.mapname(), title->EN_US, title->KO_KR) : map.mapname();
}

void SearchMap(
    Account& account, const Frontend::SearchMapRequest& request, Frontend::SearchMapResponse& response) {
    const std::string wanted = Lower(request.value());
    const auto textOf = [&request](const Commons::MapEntry& map) {
        switch (request.criteria()) {
            case Frontend::CREATOR_ID:
                return map.creatorid();
            case Frontend::CREATOR_TAG:
                return map.creatortag();
            default:
                return NamesOf(map);
        }
    };
    for (Commons::MapEntry& map : EverybodysMaps(account)) {
        // Both sides are in lower case, and any part of the text may match. An empty search value
        // is found in every map.
        if (Lower(textOf(map)).find(wanted) == std::string::npos) continue;
        AddRecords(account, map);
        *response.add_maps() = map;
    }
}
const Answer searchMap(Calls::Map::SearchMap, SearchMap);

void GetRandomMap(Account& account, const Frontend::GetRandomMapRequest& request,
    Frontend::GetRandomMapResponse& response) {
    MapList maps = EverybodysMaps(account);
    std::erase_if(maps, [&](const Commons::MapEntry& map) { return !IsWanted(map, request); });
    // If no map fits, the response stays without one, and Pick is never asked to choose from
    // nothing.
    if (maps.empty()) return;
    *response.mutable_map() = Random().Pick(maps);
    AddRecords(account, *response.mutable_map());
}
const Answer getRandomMap(Calls::Map::GetRandomMap, GetRandomMap);

}  // namespace
}  // namespace Orvanta::Backend
