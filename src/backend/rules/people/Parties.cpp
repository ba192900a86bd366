#include "rules/people/Parties.h"

#include <algorithm>
#include <map>

#include "core/GameInstance.h"
#include "rules/people/Friends.h"
#include "rules/people/PartyEvents.h"
#include "rules/people/Presence.h"
#include "rules/people/Referrals.h"
#include "store/Database.h"

namespace Orvanta::Backend {

std::vector<std::string> MembersOf(const Account& account, const std::string& party) {
    std::vector<std::string> members;
    for (auto row = account.Store.Run("SELECT owner FROM member WHERE party = ? ORDER BY number", party); row;
         row.Next())
        members.push_back(row.Text(0));
    return members;
}

bool IsHost(const Account& account) {
    const std::vector<std::string> members = MembersOf(account, account.State.currentgroupid());
    return !members.empty() && members.front() == account.Id();
}

void ClearPartyMap(const Account& account, const std::string& party, const std::string& map) {
    const int64_t changes = account.Store.Changes();
    account.Store.Run("UPDATE party SET map = '' WHERE id = ? AND map = ?", party, map);
    if (account.Store.Changes() != changes) SendToParty(account, MapEvent(account, party));
}

// Resets the chosen map if it is unpublished, since it belongs to the leaving host.
static void ClearUnpublishedMap(const Account& account, const std::string& party) {
    const std::string map = MapEvent(account, party).mapid();
    if (account.Store.Run("SELECT 1 FROM map WHERE id = ? AND published = 0", map))
        ClearPartyMap(account, party, map);
}

// Removes a member from the party. Notifies the other members, and also the removed one, unless that player
// has left by themselves.
static void Remove(const Account& account, const std::string& party, const std::string& member) {
    const std::vector<std::string> oldMembers = MembersOf(account, party);
    account.Store.Run("DELETE FROM member WHERE owner = ?", member);
    EndPlaying(member);
    for (const std::string& each : oldMembers)
        if (each != account.Id() || each != member)
            SendPartyEvent(each, MakePartyEvent(party, Frontend::GROUP_NOTIFICATION_LEAVE, member));
    if (oldMembers.size() > 1) {
        if (oldMembers.front() != member) return;
        ClearUnpublishedMap(account, party);
        return SendToParty(account, HostEvent(account, party));
    }
    account.Store.Run("DELETE FROM party WHERE id = ?", party);
    account.Store.Run("DELETE FROM invitation WHERE party = ?", party);
}

void JoinParty(Account& account, const std::string& party) {
    if (account.State.currentgroupid() == party) return;
    if (!account.Store.Run("SELECT 1 FROM party WHERE id = ?", party))
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such party any more");
    if (MembersOf(account, party).size() >= LargestParty)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the party is full");
    LeaveParty(account);
    account.Store.Run("INSERT INTO member (party, owner) VALUES (?, ?)", party, account.Id());
    account.State.set_currentgroupid(party);
    NotifyFriends(account);
}

void LeaveParty(Account& account) {
    const std::string party = account.State.currentgroupid();
    if (party.empty()) return;
    Remove(account, party, account.Id());
    account.State.clear_currentgroupid();
    NotifyFriends(account);
}

void KickFromParty(const Account& account, const std::string& member) {
    const std::string& party = account.State.currentgroupid();
    const std::vector<std::string> members = MembersOf(account, party);
    if (!IsHost(account) || member == account.Id() || !std::ranges::count(members, member))
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED,
            "only the host can remove players, and only members of the party");
    Remove(account, party, member);
}

void RemoveAbsentMembers(const Account& account) {
    constexpr std::chrono::seconds timeout{20};  // time to restart the game, or to reconnect
    static const PerGame<std::map<std::string, Moment>> absentSince;
    const std::string& party = account.State.currentgroupid();
    for (const std::string& member : MembersOf(account, party)) {
        if (IsReachable(account, member)) {
            absentSince->erase(member);
            if (!HasDroppedOut(account, member)) continue;
            EndPlaying(member);
            SendToParty(account, MemberEvent(account, party, member));
        } else if (account.Now - absentSince->emplace(member, account.Now).first->second >= timeout) {
            absentSince->erase(member);
            Remove(account, party, member);
        }
    }
}

void ApplyChangesByOthers(Account& account) {
    account.State.set_currentgroupid(
        account.Store.Run("SELECT party FROM member WHERE owner = ?", account.Id()).Text(0));
    UpdateFriendTags(account);
    RewardReferrals(account);
}

}  // namespace Orvanta::Backend
