#include "hud/results/MapVoteUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "match/GameManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapVoteUI)

// A player can't like and dislike a map at once. If the player changes from one to the other, only the new
// vote is returned, because the backend then removes the previous one.
std::optional<MapVote> VoteBetween(const MapVotes& previous, const MapVotes& current) {
    if (current.Likes && !previous.Likes) return MapVote::Like;
    if (current.Dislikes && !previous.Dislikes) return MapVote::Dislike;
    if (previous.Likes && !current.Likes) return MapVote::Unlike;
    if (previous.Dislikes && !current.Dislikes) return MapVote::Undislike;
    return std::nullopt;
}

void MapVoteUI::SetUsersVotes() {
    const NetworkRoomInfo room = GameManager::Room();
    _creatorId = std::string(room.MapCreatorId);
    _mapName = std::string(room.MapName);
    const UserData& player = UserDataManager::Instance().UserData;
    const auto containsThisMap = [&room](const std::vector<std::string>& docIds) {
        return std::ranges::count(docIds, std::string(room.MapDocId)) > 0;
    };
    _savedVotes = {
        .Likes = containsThisMap(player.LikedMaps), .Dislikes = containsThisMap(player.DislikedMaps)};
    _likesToggle.SetOnSilently(_savedVotes.Likes);
    _dislikesToggle.SetOnSilently(_savedVotes.Dislikes);
    for (const Toggle& toggle : {_likesToggle, _dislikesToggle}) toggle.SetActive(!room.IsOfficial());
}

// Sends the vote if the player has changed it. Nothing waits for the response.
void MapVoteUI::VoteCurrentMap() const {
    const MapVotes currentVotes{.Likes = _likesToggle.IsOn(), .Dislikes = _dislikesToggle.IsOn()};
    const std::optional<MapVote> vote = VoteBetween(_savedVotes, currentVotes);
    if (!vote) return;
    // The call for each MapVote, in the order of the enum.
    static constexpr UnaryCall<Frontend::UserMapActionRequest, Frontend::UserMapActionResponse> calls[] = {
        Calls::Map::LikeMap, Calls::Map::UnlikeMap, Calls::Map::DislikeMap, Calls::Map::UndislikeMap};
    Frontend::UserMapActionRequest request;
    request.set_creatorid(_creatorId);
    request.set_mapname(_mapName);
    FrontendServiceClient::Instance().Call(calls[int(*vote)], request);
}

}  // namespace Orvanta
