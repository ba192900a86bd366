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

// The manager of the next session may already have replaced this one.
void TeamManager::Despawned() {
    if (*OV::TeamManager == this) *OV::TeamManager = nullptr;
}

bool TeamManager::NewTeam(PlayerRef player) {
    DebugPrint::Log("TeamManager", "Adding new team for {0}", player);
    if (_teams.Contains(player) || _teams.Size() == MaxTeams) return false;
    const bool isNew = player && !_teamOrder.Contains(player.Id());
    if (isNew && _teamOrder.Size() < MaxTeams) _teamOrder.Add(player.Id(), int(_teamOrder.Size()));
    _teams.Add(player, {player});
    _membership.Set(player, player);
    return true;
}

bool TeamManager::LeaveTeam(PlayerRef me) {
    _teams.Remove(me);
    return _membership.Remove(me);
}

bool TeamManager::JoinTeam(PlayerRef me, PlayerRef them) {
    const auto team = MemberOf(them);
    if (!team || _membership.Contains(me)) return false;
    _membership.Add(me, team->Leader);
    return true;
}

std::optional<Team> TeamManager::MemberOf(PlayerRef player) const {
    const auto leader = _membership.Find(player);
    if (!leader) return {};
    const auto team = _teams.Find(*leader);
    if (!team) return {};
    return *team;
}

bool TeamManager::IsMemberOf(PlayerRef me, PlayerRef them) const {
    const auto mine = MemberOf(me);
    return mine && mine == MemberOf(them);
}

void TeamManager::TempJoinTeam(NetworkId me, PlayerRef them) {
    TempLeaveTeam(me);
    if (const auto team = MemberOf(them)) _tempMembership.Add(me, team->Leader);
}

bool TeamManager::TempLeaveTeam(NetworkId me) {
    return _tempMembership.Remove(me);
}

bool TeamManager::IsTemporaryMemberOf(NetworkId me, PlayerRef them) const {
    const auto leader = _tempMembership.Find(me);
    return leader && IsMemberOf(*leader, them);
}

bool TeamManager::IsFriendly(PlayerRef me, NetworkId myId, PlayerRef them) const {
    return IsMemberOf(me, them) || IsTemporaryMemberOf(myId, them);
}

int TeamManager::GetTeamOrder(PlayerRef player) const {
    return _teamOrder.Find(player.Id()).value_or(-1);
}

}  // namespace Orvanta
