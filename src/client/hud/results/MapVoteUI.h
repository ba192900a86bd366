#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// Whether a player likes or dislikes a map. Both are false if the player hasn't voted.
struct MapOpinion {
    bool Likes = false, Dislikes = false;
};

enum class MapVote { Like, Unlike, Dislike, Undislike };  // Unlike and Undislike take a vote back
// Returns the vote that changes the previous opinion into the current one. Empty if both are the same.
std::optional<MapVote> ChangedVote(const MapOpinion& previous, const MapOpinion& current);

// The like and dislike buttons for maps of other players. The vote is sent when the player leaves the screen.
class MapVoteUI final : public View {
public:
    void VoteCurrentMap() const;

private:
    void OnEnabled() override { SetUsersVotes(); }
    void SetUsersVotes();

    std::string _creatorId, _mapName;
    MapOpinion _savedOpinion;  // according to the account when the buttons were shown

    Toggle _likesToggle, _dislikesToggle;
    BIND(_likesToggle, _dislikesToggle)
};

}  // namespace Orvanta
