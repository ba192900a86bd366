#include "hud/results/MapVoteUI.h"

#include <algorithm>
#include <map>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "match/GameManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapVoteUI)

// If the player changes from a like to a dislike or back, returns only the new vote, because the backend
// removes the previous one itself.
std::optional<MapVote> ChangedVote(const MapOpinion& previous, const MapOpinion& current) {
    if (current.Likes && !previous.Likes) return MapVote::Like;
    if (current.Dislikes && !previous.Dislikes) return MapVote::Dislike;
    if (previous.Likes && !current.Likes) return MapVote::Unlike;
    if (previous.Dislikes && !current.Dislikes) return MapVote::Undislike;
    return std::nullopt;
}

// Shows the player's vote for the map of the match. Hides the buttons for official maps, because players
// can't vote for those.
void MapVoteUI::SetUsersVotes() {
    const NetworkRoomInfo room = GameManager::Room();
    _creatorId = std::string(room.MapCreatorId);
    _mapName = std::string(room.MapName);
    const UserData& player = UserDataManager::Instance().UserData;
    const std::string mapId(room.MapDocId);
    const auto containsThisMap = [&mapId](const std::vector<std::string>& mapIds) {
        return std::ranges::find(mapIds, mapId) != mapIds.end();
    };
    _savedOpinion = {
        .Likes = containsThisMap(player.LikedMaps), .Dislikes = containsThisMap(player.DislikedMaps)};
    _likesToggle.SetOnSilently(_savedOpinion.Likes);
    _dislikesToggle.SetOnSilently(_savedOpinion.Dislikes);
    for (const Toggle& toggle : {_likesToggle, _dislikesToggle}) toggle.SetActive(!room.IsOfficial());
}

// Sends the vote if the player has changed it. Doesn't wait for the response.
void MapVoteUI::VoteCurrentMap() const {
    const MapOpinion currentOpinion{.Likes = _likesToggle.IsOn(), .Dislikes = _dislikesToggle.IsOn()};
    const std::optional<MapVote> vote = ChangedVote(_savedOpinion, currentOpinion);
    if (!vote) return;
    using VoteCall = UnaryCall<Frontend::UserMapActionRequest, Frontend::UserMapActionResponse>;
    static const std::map<MapVote, VoteCall> callOf{{MapVote::Like, Calls::Map::LikeMap},
        {MapVote::Unlike, Calls::Map::UnlikeMap}, {MapVote::Dislike, Calls::Map::DislikeMap},
        {MapVote::Undislike, Calls::Map::UndislikeMap}};
    Frontend::UserMapActionRequest request;
    request.set_creatorid(_creatorId);
    request.set_mapname(_mapName);
    FrontendServiceClient::Instance().Call(callOf.at(*vote), request);
}

}  // namespace Orvanta
