#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A player's vote for a map.
struct MapVotes {
    bool Likes = false, Dislikes = false;
};

enum class MapVote { Like, Unlike, Dislike, Undislike };
// Returns the vote that the player has added or removed. Empty if the votes are equal.
std::optional<MapVote> ChangedVote(const MapVotes& previous, const MapVotes& current);

// The like and dislike buttons for maps of other players. The vote is sent when the player leaves the screen.
class MapVoteUI final : public View {
public:
    void VoteCurrentMap() const;

private:
    void OnEnabled() override { SetUsersVotes(); }
    void SetUsersVotes();

    std::string _creatorId, _mapName;
    MapVotes _savedVotes;  // the votes in the account when the buttons were shown

    Toggle _likesToggle, _dislikesToggle;
    BIND(_likesToggle, _dislikesToggle)
};

}  // namespace Orvanta
