#pragma once

#include <optional>

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

struct Team {
    PlayerRef Leader;

    friend constexpr bool operator==(Team, Team) = default;
};

// Everybody leads their own team, so a race is everyone against everyone. Effects ask whom they spare. One object of
// the session; the authority spawns templates/team_manager.
class TeamManager final : public NetworkBehaviour {
public:
    bool NewTeam(PlayerRef player);
    bool LeaveTeam(PlayerRef me);
    bool JoinTeam(PlayerRef me, PlayerRef them);
    std::optional<Team> MemberOf(PlayerRef player) const;
    bool IsMemberOf(PlayerRef me, PlayerRef them) const;

    // An effect can be on somebody's side for a while.
    void TempJoinTeam(NetworkId me, PlayerRef them);
    bool TempLeaveTeam(NetworkId me);
    bool IsTemporaryMemberOf(NetworkId me, PlayerRef them) const;

    bool IsFriendly(PlayerRef me, NetworkId myId, PlayerRef them) const;
    int GetTeamOrder(PlayerRef player) const;

private:
    void Spawned() override;
    void Despawned() override;

    static constexpr size_t Most = 17;
    ReplicatedDictionary<PlayerRef, Team, Most> _teams{this, "_teams"};
    ReplicatedDictionary<PlayerRef, PlayerRef, Most> _membership{this, "_membership"};  // of a leader's team
    ReplicatedDictionary<NetworkId, PlayerRef, 7> _tempMembership{this, "_tempMembership"};
    // As they came, by player id. Who leaves keeps their place.
    ReplicatedDictionary<int, int, Most> _teamOrder{this, "_teamOrder"};
};

}  // namespace Orvanta
