#include "hud/results/MapVoteUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "match/GameManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapVoteUI)

std::optional<MapVote> VoteBetween(const MapVotes& before, const MapVotes& now) {
    const bool likeChanged = now.Likes != before.Likes, dislikeChanged = now.Dislikes != before.Dislikes;
    if (likeChanged && now.Likes) return MapVote::Like;
    if (likeChanged) return dislikeChanged ? MapVote::Dislike : MapVote::Unlike;
    if (dislikeChanged) return now.Dislikes ? MapVote::Dislike : MapVote::Undislike;
    return std::nullopt;
}

void MapVoteUI::SetUsersVotes() {
    const NetworkRoomInfo room = GameManager::Room();
    _creatorId = std::string(room.MapCreatorId);
    _mapName = std::string(room.MapName);
    const UserData& player = UserDataManager::Instance().UserData;
    const auto isIn = [&room](const std::vector<std::string>& maps) {
        return std::ranges::count(maps, std::string(room.MapDocId)) > 0;
    };
    _savedVotes = {isIn(player.LikedMaps), isIn(player.DislikedMaps)};
    _likesToggle.SetOnSilently(_savedVotes.Likes);
    _dislikesToggle.SetOnSilently(_savedVotes.Dislikes);
    for (const Toggle& toggle : {_likesToggle, _dislikesToggle}) toggle.SetActive(!room.IsOfficial());
}

// Sends the vote if the player has changed it. Nothing waits for the response.
void MapVoteUI::VoteCurrentMap() const {
    const auto vote = VoteBetween(_savedVotes, {_likesToggle.IsOn(), _dislikesToggle.IsOn()});
    if (!vote) return;
    static constexpr UnaryCall<Frontend::UserMapActionRequest, Frontend::UserMapActionResponse> calls[] = {
        Calls::Map::LikeMap, Calls::Map::UnlikeMap, Calls::Map::DislikeMap, Calls::Map::UndislikeMap};
    Frontend::UserMapActionRequest request;
    request.set_creatorid(_creatorId);
    request.set_mapname(_mapName);
    FrontendServiceClient::Instance().Call(calls[int(*vote)], request);
}

}  // namespace Orvanta
