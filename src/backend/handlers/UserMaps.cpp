/*
 * Handles the calls with which players save, submit, withdraw and delete their own maps, and mark
 * maps as favorite, liked or disliked. Each handler function is tied to its call by a constant
 * CallHandler next to it. The four handlers for a player's own maps change the map first and then
 * let ListOwnMaps fill the response, so the list already shows the change. The marks share one
 * template, which answers with the single map concerned.
 */
#include "rules/maps/UserMaps.h"

#include "calls/Map.h"
#include "core/Text.h"
#include "rules/maps/MapMarks.h"
#include "rules/maps/Maps.h"
#include "rules/people/Parties.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// Adds all of the player's maps, because clients replace their list with the response.
template <class Response>
void ListOwnMaps(const Account& account, Response& response) {
    for (const Commons::MapEntry& map : OwnMaps(account)) *response.add_maps() = map;
}

void SaveMap(Account& account, const Frontend::SaveMapRequest& request, Frontend::SaveMapResponse& response) {
    const auto mode = EnumFromName<ModeType>(request.mapmode());
    // An unknown name gives an empty optional, which must be refused before `*mode` reads it. All
    // is a value of the enum, so it needs a test of its own.
    if (!mode || mode == ModeType::All)
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, Format("maps can't have the mode '{0}'", request.mapmode()));
    SaveUserMap(account, request.mapname(), *mode);
    ListOwnMaps(account, response);
}
const CallHandler saveMap(Calls::Map::SaveMap, SaveMap);

void SubmitMap(
    Account& account, const Frontend::SubmitMapRequest& request, Frontend::SubmitMapResponse& response) {
    SubmitUserMap(account, request.mapname());
    ListOwnMaps(account, response);
}
const CallHandler submitMap(Calls::Map::SubmitMap, SubmitMap);

void UnsubmitMap(
    Account& account, const Frontend::UnsubmitMapRequest& request, Frontend::UnsubmitMapResponse& response) {
    WithdrawUserMap(account, request.mapname());
    ListOwnMaps(account, response);
}
const CallHandler unsubmitMap(Calls::Map::UnsubmitMap, UnsubmitMap);

void DeleteMap(
    Account& account, const Frontend::DeleteMapRequest& request, Frontend::DeleteMapResponse& response) {
    DeleteUserMap(account, request.mapname());
    // A party names a map by its creator and name: for the player "abc" and the map "Ice", this is
    // "abc-Ice". If DeleteUserMap throws, this line isn't reached and the party keeps its map.
    ClearPartyMap(
        account, account.State.currentgroupid(), Format("{0}-{1}", account.Id(), request.mapname()));
    ListOwnMaps(account, response);
}
const CallHandler deleteMap(Calls::Map::DeleteMap, DeleteMap);

// Mark and operation are template arguments, so that each combination is a plain function that a
// CallHandler can take. ChangeMark<MapMark::Like, RemoveMark>, for example, calls RemoveMark with
// MapMark::Like.
template <MapMark mark, void (*change)(Account&, MapMark, const std::string&)>
void ChangeMark(Account& account, const Frontend::UserMapActionRequest& request,
    Frontend::UserMapActionResponse& response) {
    std::optional<Commons::MapEntry> map = FindMap(account, request.creatorid(), request.mapname());
    if (!map) throw Refusal(grpc::StatusCode::NOT_FOUND, Format("there is no map '{0}'", request.mapname()));
    change(account, mark, map->docid());
    // Must come before the assignment below, which copies the entry: later changes to `map`
    // wouldn't reach the response.
    AddLeaderboard(account, *map);
    *response.mutable_map() = *map;
}
const CallHandler favoriteMap(Calls::Map::FavoriteMap, ChangeMark<MapMark::Favorite, SetMark>);
const CallHandler unfavoriteMap(Calls::Map::UnfavoriteMap, ChangeMark<MapMark::Favorite, RemoveMark>);
const CallHandler likeMap(Calls::Map::LikeMap, ChangeMark<MapMark::Like, SetMark>);
const CallHandler unlikeMap(Calls::Map::UnlikeMap, ChangeMark<MapMark::Like, RemoveMark>);
const CallHandler dislikeMap(Calls::Map::DislikeMap, ChangeMark<MapMark::Dislike, SetMark>);
const CallHandler undislikeMap(Calls::Map::UndislikeMap, ChangeMark<MapMark::Dislike, RemoveMark>);

}  // namespace
}  // namespace Orvanta::Backend
