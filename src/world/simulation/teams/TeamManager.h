#pragma once

#include <optional>

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

struct Team {
    PlayerRef Leader;

    friend constexpr bool operator==(Team, Team) = default;
};

// The teams of a session. Effects use them to spare friends. So far, each player has a team of their own. The
// authority spawns one manager per session, from templates/team_manager.
class TeamManager final : public NetworkBehaviour {
public:
    bool NewTeam(PlayerRef player);
    bool LeaveTeam(PlayerRef me);
    bool JoinTeam(PlayerRef me, PlayerRef them);
    std::optional<Team> MemberOf(PlayerRef player) const;
    bool IsMemberOf(PlayerRef me, PlayerRef them) const;

    // Put an object, such as an effect, into a player's team for a while. Not used yet.
    void TempJoinTeam(NetworkId me, PlayerRef them);
    bool TempLeaveTeam(NetworkId me);
    bool IsTemporaryMemberOf(NetworkId me, PlayerRef them) const;

    bool IsFriendly(PlayerRef me, NetworkId myId, PlayerRef them) const;
    int GetTeamOrder(PlayerRef player) const;

private:
    void Spawned() override;
    void Despawned() override;

    static constexpr size_t MaxTeams = 17;
    ReplicatedDictionary<PlayerRef, Team, MaxTeams> _teams{this, "_teams"};
    // The leader of each player's team.
    ReplicatedDictionary<PlayerRef, PlayerRef, MaxTeams> _membership{this, "_membership"};
    ReplicatedDictionary<NetworkId, PlayerRef, 7> _tempMembership{this, "_tempMembership"};
    // For each player id, the position in the order in which players got their teams. The entry stays when
    // the player leaves.
    ReplicatedDictionary<int, int, MaxTeams> _teamOrder{this, "_teamOrder"};
};

}  // namespace Orvanta
