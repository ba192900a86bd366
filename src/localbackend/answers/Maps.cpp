/*
 * Answers with the game's stages, the puzzle of the day, single maps and the list of races. Each
 * function takes entries from the map rules, picks those that are asked for and lets AddRecords
 * complete them for this account before they are copied into the response. A map that isn't found
 * is no error: the response just stays empty.
 */
#include "rules/Maps.h"

#include "calls/Map.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

void GetStages(Account& account, const Frontend::GetStagesRequest&, Frontend::GetStagesResponse& response) {
    for (Commons::MapEntry& stage : Stages()) {
        AddRecords(account, stage);
        (*response.mutable_stages())[stage.docid()] = stage;
    }
}
const Answer getStages(Calls::Map::GetStages, GetStages);

// The puzzle and its end both come from account.Now. It is cut down to the start of its day and
// one day is added, so at 17:20 the puzzle has 6 hours and 40 minutes left.
void GetDailyPuzzle(
    Account& account, const Frontend::GetDailyPuzzleRequest&, Frontend::GetDailyPuzzleResponse& response) {
    using std::chrono::days;
    *response.mutable_map() = PuzzleOfTheDay(account.Now);
    AddRecords(account, *response.mutable_map());
    *response.mutable_expiration() = TimestampOf(std::chrono::floor<days>(account.Now) + days(1));
}
const Answer getDailyPuzzle(Calls::Map::GetDailyPuzzle, GetDailyPuzzle);

void GetMap(Account& account, const Frontend::GetMapRequest& request, Frontend::GetMapResponse& response) {
    // A map is named by its creator and its name together. The loop runs on after a match, so the
    // last one would count.
    for (Commons::MapEntry& map : AllMaps(account.Now)) {
        if (map.creatorid() != request.creatorid() || map.mapname() != request.mapname()) continue;
        AddRecords(account, map);
        *response.mutable_map() = map;
    }
}
const Answer getMap(Calls::Map::GetMap, GetMap);

bool IsWanted(const Commons::MapEntry& map, const Frontend::ListCommunityMapsRequest& wanted) {
    const auto isAnyOr = [](const std::string& wish, const std::string& value) {
        return wish.empty() || wish == value;
    };
    const auto hasTag = [&map](const std::string& tag) {
        return tag.empty() || std::count(map.tags().begin(), map.tags().end(), tag);
    };
    // An empty wish accepts any value, and mode "All" accepts any mode. Every tag that isn't empty
    // must be on the map.
    return (wanted.mapmode() == "All" || isAnyOr(wanted.mapmode(), map.mapmode())) &&
           isAnyOr(wanted.creatorid(), map.creatorid()) && isAnyOr(wanted.difficulty(), map.difficulty()) &&
           std::all_of(wanted.tags().begin(), wanted.tags().end(), hasTag);
}

void ListCommunityMaps(Account& account, const Frontend::ListCommunityMapsRequest& request,
    Frontend::ListCommunityMapsResponse& response) {
    for (Commons::MapEntry& map : Races()) {
        if (!IsWanted(map, request)) continue;
        AddRecords(account, map);
        *response.add_maps() = map;
    }
}
const Answer listCommunityMaps(Calls::Map::ListCommunityMaps, ListCommunityMaps);

// There are none before maps can be saved.
void ListMyMaps(Account&, const Frontend::ListMyMapsRequest&, Frontend::ListMyMapsResponse&) {}
const Answer listMyMaps(Calls::Map::ListMyMaps, ListMyMaps);

}  // namespace
}  // namespace Orvanta::Backend
