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

// When each unreachable party member was disconnected, by player id.
static PerGameInstance<std::map<std::string, Moment>> disconnections;

std::vector<std::string> MembersOf(const Account& account, const std::string& partyId) {
    std::vector<std::string> memberIds;
    for (auto row = account.Store.Run("SELECT owner FROM member WHERE party = ? ORDER BY number", partyId);
         row; row.Next())
        memberIds.push_back(row.Text(0));
    return memberIds;
}

bool IsHost(const Account& account) {
    const std::vector<std::string> memberIds = MembersOf(account, account.State.currentgroupid());
    return !memberIds.empty() && memberIds.front() == account.Id();
}

void ClearPartyMap(const Account& account, const std::string& partyId, const std::string& mapId) {
    const bool wasChosen =
        account.Store.Change("UPDATE party SET map = '' WHERE id = ? AND map = ?", partyId, mapId);
    if (wasChosen) SendToParty(account, MapEvent(account, partyId));
}

// Resets the party's chosen map if it is unpublished. Such a map belongs to the previous host, and the other
// members can't load it any more.
static void ClearUnpublishedMapOfPreviousHost(const Account& account, const std::string& partyId) {
    const std::string mapId = MapEvent(account, partyId).mapid();
    if (account.Store.Run("SELECT 1 FROM map WHERE id = ? AND published = 0", mapId))
        ClearPartyMap(account, partyId, mapId);
}

static void DeleteParty(const Account& account, const std::string& partyId) {
    account.Store.Run("DELETE FROM party WHERE id = ?", partyId);
    account.Store.Run("DELETE FROM invitation WHERE party = ?", partyId);
}

// Removes a member from the party, and deletes the party if there are no other members. Notifies the other
// members, and also the removed one, unless that player has left by themselves.
static void RemoveMember(const Account& account, const std::string& partyId, const std::string& memberId) {
    const std::vector<std::string> previousMemberIds = MembersOf(account, partyId);
    account.Store.Run("DELETE FROM member WHERE owner = ?", memberId);
    disconnections->erase(memberId);
    MarkAsNotPlaying(memberId);
    const bool hasLeftByThemselves = memberId == account.Id();
    const auto event = MakePartyEvent(partyId, Frontend::GROUP_NOTIFICATION_LEAVE, memberId);
    for (const std::string& notifiedId : previousMemberIds) {
        const bool knowsAlready = notifiedId == memberId && hasLeftByThemselves;
        if (!knowsAlready) SendPartyEvent(notifiedId, event);
    }

    const bool wasLastMember = previousMemberIds.size() <= 1;
    if (wasLastMember) return DeleteParty(account, partyId);
    const bool wasHost = previousMemberIds.front() == memberId;  // the host is the member who joined first
    if (wasHost) {
        ClearUnpublishedMapOfPreviousHost(account, partyId);
        SendToParty(account, HostEvent(account, partyId));
    }
}

void JoinParty(Account& account, const std::string& partyId) {
    if (account.State.currentgroupid() == partyId) return;
    if (!account.Store.Run("SELECT 1 FROM party WHERE id = ?", partyId))
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such party any more");
    if (MembersOf(account, partyId).size() >= MaxPartyMembers)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the party is full");
    LeaveParty(account);
    account.Store.Run("INSERT INTO member (party, owner) VALUES (?, ?)", partyId, account.Id());
    account.State.set_currentgroupid(partyId);
    NotifyFriends(account);
}

void LeaveParty(Account& account) {
    const std::string partyId = account.State.currentgroupid();
    if (partyId.empty()) return;
    RemoveMember(account, partyId, account.Id());
    account.State.clear_currentgroupid();
    NotifyFriends(account);
}

void KickFromParty(const Account& account, const std::string& memberId) {
    const std::string& partyId = account.State.currentgroupid();
    const bool isMember = std::ranges::count(MembersOf(account, partyId), memberId) > 0;
    if (!IsHost(account) || memberId == account.Id() || !isMember)
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED,
            "only the host can remove players, and only members of the party");
    RemoveMember(account, partyId, memberId);
}

// Marks a member as no longer playing if the device on which they raced has disconnected.
static void EndRaceIfDeviceDisconnected(
    const Account& account, const std::string& partyId, const std::string& memberId) {
    if (!HasDroppedOutOfRace(account, memberId)) return;
    MarkAsNotPlaying(memberId);
    SendToParty(account, MemberEvent(account, partyId, memberId));
}

void CheckAbsentMembers(const Account& account) {
    constexpr std::chrono::seconds timeout{20};  // time to restart the game, or to reconnect
    const std::string& partyId = account.State.currentgroupid();
    for (const std::string& memberId : MembersOf(account, partyId)) {
        if (IsReachable(account, memberId)) {
            disconnections->erase(memberId);
            // The member is reachable, but perhaps only on another device than the one in the race.
            EndRaceIfDeviceDisconnected(account, partyId, memberId);
            continue;
        }
        // If the member was already unreachable, try_emplace keeps the earlier time.
        const Moment disconnection = disconnections->try_emplace(memberId, account.Now).first->second;
        if (account.Now - disconnection >= timeout) RemoveMember(account, partyId, memberId);
    }
}

void ApplyChangesByOthers(Account& account) {
    account.State.set_currentgroupid(
        account.Store.Run("SELECT party FROM member WHERE owner = ?", account.Id()).Text(0));
    UpdateTagsOfFriends(account);
    EnsureReferralCode(account);
    RewardReferrals(account);
}

}  // namespace Orvanta::Backend
