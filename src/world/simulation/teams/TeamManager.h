#pragma once

#include <optional>

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

// A team is identified by its leader.
struct Team {
    PlayerRef Leader;

    friend constexpr bool operator==(Team, Team) = default;
};

// The teams of a session. Effects use them to spare friends. So far, each player has a team of their own. The
// authority spawns one manager per session, from templates/team_manager.
class TeamManager final : public NetworkBehaviour {
public:
    // These functions return false if they have changed nothing.
    bool NewTeam(PlayerRef leader);
    bool LeaveTeam(PlayerRef player);
    bool JoinTeam(PlayerRef player, PlayerRef teammate);

    std::optional<Team> MemberOf(PlayerRef player) const;         // the player's team, if there is one
    bool IsMemberOf(PlayerRef player, PlayerRef teammate) const;  // true if both are in the same team

    // An object, such as an effect, can be in a player's team for a while. No effect uses this yet.
    void TempJoinTeam(NetworkId objectId, PlayerRef teammate);
    bool TempLeaveTeam(NetworkId objectId);
    bool IsTemporaryMemberOf(NetworkId objectId, PlayerRef teammate) const;

    // Returns true if an object or its owner is in the team of this player.
    bool IsFriendly(PlayerRef owner, NetworkId objectId, PlayerRef player) const;
    // Returns the player's position in the order in which players have founded their teams, counted from 0.
    // Returns -1 if the player isn't in this order.
    int GetTeamOrder(PlayerRef player) const;

private:
    void Spawned() override;
    void Despawned() override;

    static constexpr size_t MaxTeams = 17;
    ReplicatedDictionary<PlayerRef, Team, MaxTeams> _teams{this, "_teams"};
    // The leader of each player's team.
    ReplicatedDictionary<PlayerRef, PlayerRef, MaxTeams> _membership{this, "_membership"};
    ReplicatedDictionary<NetworkId, PlayerRef, 7> _tempMembership{this, "_tempMembership"};
    // For each player id, the position in the order in which players have founded their teams. The entry
    // stays when the player leaves.
    ReplicatedDictionary<int, int, MaxTeams> _teamOrder{this, "_teamOrder"};
};

}  // namespace Orvanta
