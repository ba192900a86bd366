#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// What a player thinks of a map.
struct MapVotes {
    bool Likes = false, Dislikes = false;
};

enum class MapVote { Like, Unlike, Dislike, Undislike };
// The one call that makes the second of the first; none if they are the same.
std::optional<MapVote> VoteBetween(const MapVotes& before, const MapVotes& now);

// Two thumbs on a result, for maps of other players. What they say counts when the result is left.
class MapVoteUI final : public View {
public:
    void VoteCurrentMap() const;

private:
    void OnEnabled() override { SetUsersVotes(); }
    void SetUsersVotes();

    std::string _creatorId, _mapName;
    MapVotes _last;

    Toggle _likesToggle, _dislikesToggle;
    BIND(_likesToggle, _dislikesToggle)
};

}  // namespace Orvanta
