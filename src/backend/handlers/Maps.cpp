/*
 * Answers requests for the stages, the daily puzzle and a single map. These handlers look up the
 * maps, let AddLeaderboard complete each one for the calling account, and put the result into the
 * response. They don't assign anything to the account's state themselves.
 */
#include "rules/maps/Maps.h"

#include "calls/Map.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

void GetStages(Account& account, const Frontend::GetStagesRequest&, Frontend::GetStagesResponse& response) {
    for (Commons::MapEntry& stage : Stages()) {
        // Must come before the next line, which copies the stage into the response under its
        // docid.
        AddLeaderboard(account, stage);
        (*response.mutable_stages())[stage.docid()] = stage;
    }
}
const CallHandler getStages(Calls::Map::GetStages, GetStages);

// The puzzle expires at the next midnight: 17:20 is rounded down to 00:00, and one day is added.
// At exactly 00:00, a full day remains.
void GetDailyPuzzle(
    Account& account, const Frontend::GetDailyPuzzleRequest&, Frontend::GetDailyPuzzleResponse& response) {
    using std::chrono::days;
    *response.mutable_map() = PuzzleOfTheDay(account.Now);
    AddLeaderboard(account, *response.mutable_map());
    *response.mutable_expiration() = TimestampOf(std::chrono::floor<days>(account.Now) + days(1));
}
const CallHandler getDailyPuzzle(Calls::Map::GetDailyPuzzle, GetDailyPuzzle);

void GetMap(Account& account, const Frontend::GetMapRequest& request, Frontend::GetMapResponse& response) {
    std::optional<Commons::MapEntry> map = FindMap(account, request.creatorid(), request.mapname());
    if (!map) return;  // clients expect a response without a map, not an error
    AddLeaderboard(account, *map);
    *response.mutable_map() = *map;
}
const CallHandler getMap(Calls::Map::GetMap, GetMap);

// The response stays empty, which means false: this backend has no advertisements.
void ShouldWatchAdsForEntry(
    Account&, const Frontend::ShouldWatchAdsForEntryRequest&, Frontend::ShouldWatchAdsForEntryResponse&) {}
const CallHandler shouldWatchAdsForEntry(Calls::Map::ShouldWatchAdsForEntry, ShouldWatchAdsForEntry);

}  // namespace
}  // namespace Orvanta::Backend
