#include "calls/Group.h"

#include <algorithm>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "foundations/Numbers.h"
#include "matches/GameServers.h"
#include "matches/Matches.h"
#include "rules/RecentEvents.h"
#include "rules/maps/Maps.h"
#include "rules/people/Friends.h"
#include "rules/people/Invitations.h"
#include "rules/people/Parties.h"
#include "rules/people/PartyEvents.h"
#include "rules/people/Presence.h"
#include "server/CallHandler.h"
#include "server/StreamHandler.h"
#include "store/Database.h"
#include "store/OpenStreams.h"

// Parties of players who race together. A party's id is also the code with which others join.

namespace Orvanta::Backend {
namespace {

void CreateGroup(
    Account& account, const Frontend::CreateGroupRequest& request, Frontend::CreateGroupResponse&) {
    const std::string& id = request.roomid();
    constexpr size_t maxLength = 32;  // must fit into NetworkRoomInfo::RoomName
    if (id.empty() || id.size() > maxLength)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "a party's id has 1 to 32 characters");
    if (!account.State.currentgroupid().empty() || account.Store.Run("SELECT 1 FROM party WHERE id = ?", id))
        throw Refusal(
            grpc::StatusCode::ALREADY_EXISTS, "the player is already in a party, or the id is taken");
    account.Store.Run("INSERT INTO party (id) VALUES (?)", id);
    JoinParty(account, id);
}
const CallHandler createGroup(Calls::Group::CreateGroup, CreateGroup);

// Limits the wrong codes from one address. Codes are short, so that players can tell them to friends, and
// clients could otherwise try all of them.
void LimitWrongCodes(const Account& account, const std::string& code) {
    constexpr int maxWrong = 20;
    static const PerGame<RecentEvents> wrongCodes;
    if (account.Address == LoopbackAddress) return;
    if (wrongCodes->CountWithin(std::chrono::minutes(10), account.Now, account.Address) >= maxWrong)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "this address has sent too many wrong codes");
    if (!account.Store.Run("SELECT 1 FROM party WHERE id = ?", code))
        wrongCodes->Add(account.Address, account.Now);
}

// The code is enough to join a party; no invitation is needed.
void JoinGroup(
    Account& account, const Frontend::JoinGroupRequest& request, Frontend::JoinGroupResponse& response) {
    LimitWrongCodes(account, request.roomcode());
    JoinParty(account, request.roomcode());
    response.set_roomid(request.roomcode());
}
const CallHandler joinGroup(Calls::Group::JoinGroup, JoinGroup);

void LeaveGroup(Account& account, const Frontend::LeaveGroupRequest&, Frontend::LeaveGroupResponse&) {
    LeaveParty(account);
}
const CallHandler leaveGroup(Calls::Group::LeaveGroup, LeaveGroup);

void Kick(Account& account, const Frontend::KickRequest& request, Frontend::KickResponse&) {
    KickFromParty(account, FindPlayer(account, request.runnertag()));
}
const CallHandler kick(Calls::Group::Kick, Kick);

void InviteIntoGroup(Account& account, const Frontend::InviteRequest& request, Frontend::InviteResponse&) {
    const std::string& party = request.roomid();
    const std::string other = FindPlayer(account, request.runnertag());
    if (party.empty() || party != account.State.currentgroupid() || !AreFriends(account, other))
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED,
            "only members can invite players to a party, and only their friends");
    const std::vector<std::string> members = MembersOf(account, party);
    if (members.size() >= LargestParty || std::ranges::count(members, other))
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "the party is full, or the player is already in it");
    Invite(account, other, party, std::chrono::minutes(10));
    Notify(other, Frontend::SERVER_NOTIFICATION_GROUP);
}
const CallHandler invite(Calls::Group::Invite, InviteIntoGroup);

void ListInvites(
    Account& account, const Frontend::ListInvitesRequest&, Frontend::ListInvitesResponse& response) {
    for (const Invitation& each : ReadInvitations(account, InvitationKind::Party)) {
        Commons::GroupInvite& invite = each.IsNew ? *response.add_newinvites() : *response.add_invites();
        invite.set_fromrunnertag(each.HostTag);
        invite.set_roomid(each.Party);
        *invite.mutable_expiration() = TimestampOf(each.Expiration);
    }
}
const CallHandler listInvites(Calls::Group::ListInvites, ListInvites);

void RespondInvite(
    Account& account, const Frontend::RespondInviteRequest& request, Frontend::RespondInviteResponse&) {
    DeletePartyInvitation(account, request.roomid());
    if (request.accept()) JoinParty(account, request.roomid());
}
const CallHandler respondInvite(Calls::Group::RespondInvite, RespondInvite);

// Called when the player's client has connected. Sends it the party's members, host and map, and sends the
// player's data to the other members.
void SendPartyState(const Account& account, std::vector<Frontend::GroupStreamObject>& responses) {
    const std::string& party = account.State.currentgroupid();
    const auto own = MemberEvent(account, party, account.Id());
    for (const std::string& member : MembersOf(account, party)) {
        responses.push_back(MemberEvent(account, party, member));
        if (member != account.Id()) SendPartyEvent(member, own);
    }
    responses.push_back(HostEvent(account, party));
    if (const auto map = MapEvent(account, party); !map.mapid().empty()) responses.push_back(map);
}

// Sets the map on which the party races, "Orvanta-Harbour", if the player is the host. With an empty `map`,
// the backend chooses one.
void ChooseMap(const Account& account, const std::string& map) {
    const size_t dash = map.find('-');
    const bool exists =
        dash != map.npos && FindMap(account, map.substr(0, dash), map.substr(dash + 1)).has_value();
    if (IsHost(account) && (map.empty() || exists))
        account.Store.Run("UPDATE party SET map = ? WHERE id = ?", map, account.State.currentgroupid());
    SendToParty(account, MapEvent(account, account.State.currentgroupid()));
}

std::string AddressOf(const Account& account) {
    return account.Address == LoopbackAddress ? GameServers::OfBackend->Host() : account.Address;
}

// Marks the player as playing. If the player is the host, tells all members to start the race. `port` is set
// if the host's client runs the race itself. The members get the IP address from which that client is
// connected, because a client could name any other address.
void StartPlaying(const Account& account, const std::string& port) {
    const std::string& party = account.State.currentgroupid();
    // The host pressed Play twice, and the race is starting already.
    if (IsHost(account) && IsPlaying(account.Id())) return;
    BeginPlaying(account);
    auto event = MakePartyEvent(party, Frontend::GROUP_NOTIFICATION_PLAYING, account.Id());
    if (!IsHost(account)) return SendToParty(account, event);
    ClearPartyMatch(party);
    const auto number = ParseNumber<int32_t>(port);
    if (number && *number > 0 && *number <= 65535)
        event.set_roomcode(Format("{0}:{1}", AddressOf(account), *number));
    SendRaceStart(account, event);
}

void GroupStream(Account& account, const Frontend::GroupStreamObject& message,
    std::vector<Frontend::GroupStreamObject>& responses) {
    const std::string& party = account.State.currentgroupid();
    const bool isAboutAnother = !message.groupid().empty() && message.groupid() != party;
    if (party.empty() || isAboutAnother)  // the player has left in another window, or was removed
        return responses.push_back(
            MakePartyEvent(message.groupid(), Frontend::GROUP_NOTIFICATION_LEAVE, account.Id()));
    switch (message.type()) {
        case Frontend::GROUP_NOTIFICATION_JOIN:
            return SendPartyState(account, responses);
        case Frontend::GROUP_NOTIFICATION_MAP_CHANGE:
            return ChooseMap(account, message.mapid());
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return StartPlaying(account, message.roomcode());
        case Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING:
            if (IsPlayingOnOtherDevice(account)) return;
            EndPlaying(account.Id());
            return SendToParty(account, MemberEvent(account, party, account.Id()));
        default:
            return;
    }
}
const StreamHandler groupStream(Calls::Group::GroupStream, GroupStream);

}  // namespace
}  // namespace Orvanta::Backend
