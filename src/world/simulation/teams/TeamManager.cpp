/*
 * Keeps the session's teams in replicated dictionaries and answers who is friends with whom. A
 * player's team is found in two steps: _membership gives the leader, and _teams confirms that this
 * leader's team still exists. Friend checks build on that lookup, for players directly and for
 * objects through the leader stored in _tempMembership.
 */
#include "simulation/teams/TeamManager.h"

#include "core/Log.h"
#include "core/Text.h"
#include "foundations/DebugPrint.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(TeamManager)

void TeamManager::Spawned() {
    if (*OV::TeamManager) ConsoleLog(LogLevel::Warning, Format("Existing team manager {0}", Object().Name()));
    *OV::TeamManager = this;
    if (HasStateAuthority()) NewTeam({});  // the team of effects without an owner
}

void TeamManager::Despawned() {
    const bool isCurrentManager = *OV::TeamManager == this;  // false if the next session has begun already
    if (isCurrentManager) *OV::TeamManager = nullptr;
}

bool TeamManager::NewTeam(PlayerRef leader) {
    DebugPrint::Log("TeamManager", "Adding new team for {0}", leader);
    // The team without an owner takes one of the 17 places, which leaves 16 for players.
    if (_teams.Contains(leader) || _teams.Size() == MaxTeams) return false;
    const bool isFirstTeamOfPlayer = leader && !_teamOrder.Contains(leader.Id());
    // The size before adding is the position: the first founder gets 0, the second 1. Entries are
    // never removed, so a returning founder keeps the old number.
    if (isFirstTeamOfPlayer && _teamOrder.Size() < MaxTeams)
        _teamOrder.Add(leader.Id(), int(_teamOrder.Size()));
    _teams.Add(leader, {.Leader = leader});
    _membership.Set(leader, leader);
    return true;
}

bool TeamManager::LeaveTeam(PlayerRef player) {
    _teams.Remove(player);
    return _membership.Remove(player);
}

bool TeamManager::JoinTeam(PlayerRef player, PlayerRef teammate) {
    const auto team = MemberOf(teammate);
    // A player who still has a membership, even in their own team, must call LeaveTeam first.
    if (!team || _membership.Contains(player)) return false;
    _membership.Add(player, team->Leader);
    return true;
}

std::optional<Team> TeamManager::MemberOf(PlayerRef player) const {
    const auto leader = _membership.Find(player);
    if (!leader) return {};
    const auto team = _teams.Find(*leader);
    if (!team) return {};
    return *team;
}

bool TeamManager::IsMemberOf(PlayerRef player, PlayerRef teammate) const {
    const auto team = MemberOf(player);
    // Without the first check, two players without a team would compare equal and count as
    // teammates.
    return team && team == MemberOf(teammate);
}

void TeamManager::TempJoinTeam(NetworkId objectId, PlayerRef teammate) {
    // An object has at most one temporary team, and ends up with none if the teammate has no team.
    TempLeaveTeam(objectId);
    if (const auto team = MemberOf(teammate)) _tempMembership.Add(objectId, team->Leader);
}

bool TeamManager::TempLeaveTeam(NetworkId objectId) {
    return _tempMembership.Remove(objectId);
}

bool TeamManager::IsTemporaryMemberOf(NetworkId objectId, PlayerRef teammate) const {
    const auto leader = _tempMembership.Find(objectId);
    return leader && IsMemberOf(*leader, teammate);
}

bool TeamManager::IsFriendly(PlayerRef owner, NetworkId objectId, PlayerRef player) const {
    return IsMemberOf(owner, player) || IsTemporaryMemberOf(objectId, player);
}

int TeamManager::GetTeamOrder(PlayerRef player) const {
    constexpr int none = -1;
    return _teamOrder.Find(player.Id()).value_or(none);
}

}  // namespace Orvanta
