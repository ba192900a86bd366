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

// Parties of players who race together. The protocol calls them groups or rooms. A party's id is also the
// code with which others join.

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

// Limits how many wrong codes clients at one address can send. Codes are short, so that players can tell them
// to friends. Without the limit, a client could try all of them.
void LimitWrongCodes(const Account& account, const std::string& code) {
    constexpr int maxWrongCodes = 20;
    static PerGameInstance<RecentEvents> wrongCodes;
    if (account.Address == LoopbackAddress) return;
    if (wrongCodes->CountWithin(std::chrono::minutes(10), account.Now, account.Address) >= maxWrongCodes)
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

void InviteIntoParty(Account& account, const Frontend::InviteRequest& request, Frontend::InviteResponse&) {
    const std::string& partyId = request.roomid();  // the protocol calls a party a room or group
    const std::string guestId = FindPlayer(account, request.runnertag());
    const bool isMember = !partyId.empty() && partyId == account.State.currentgroupid();
    if (!isMember || !AreFriends(account, guestId))
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED,
            "only members can invite players to a party, and only their friends");
    const std::vector<std::string> memberIds = MembersOf(account, partyId);
    if (memberIds.size() >= MaxPartyMembers || std::ranges::count(memberIds, guestId))
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "the party is full, or the player is already in it");
    constexpr std::chrono::minutes lifetime{10};
    Invite(account, guestId, partyId, lifetime);
    Notify(guestId, Frontend::SERVER_NOTIFICATION_GROUP);
}
const CallHandler invite(Calls::Group::Invite, InviteIntoParty);

void ListInvites(
    Account& account, const Frontend::ListInvitesRequest&, Frontend::ListInvitesResponse& response) {
    for (const Invitation& invitation : ListAndMarkInvitations(account, InvitationKind::Party)) {
        Commons::GroupInvite& entry = invitation.IsNew ? *response.add_newinvites() : *response.add_invites();
        entry.set_fromrunnertag(invitation.HostTag);
        entry.set_roomid(invitation.PartyId);
        *entry.mutable_expiration() = TimestampOf(invitation.Expiration);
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
    const std::string& partyId = account.State.currentgroupid();
    const auto ownEvent = MemberEvent(account, partyId, account.Id());
    for (const std::string& memberId : MembersOf(account, partyId)) {
        responses.push_back(MemberEvent(account, partyId, memberId));
        if (memberId != account.Id()) SendPartyEvent(memberId, ownEvent);
    }
    responses.push_back(HostEvent(account, partyId));
    const auto mapEvent = MapEvent(account, partyId);
    const bool isMapChosen = !mapEvent.mapid().empty();
    if (isMapChosen) responses.push_back(mapEvent);
}

// Sets the map on which the party races, if the player is the host and the map exists. `mapId` is like
// "Orvanta-Harbour". If it is empty, the backend chooses a map for each race. Always sends the party's map to
// all members, even if it hasn't changed.
void ChooseMap(const Account& account, const std::string& mapId) {
    const std::string& partyId = account.State.currentgroupid();
    const size_t dash = mapId.find('-');  // between the creator's id and the map's name
    const bool exists =
        dash != mapId.npos && FindMap(account, mapId.substr(0, dash), mapId.substr(dash + 1)).has_value();
    if (IsHost(account) && (mapId.empty() || exists))
        account.Store.Run("UPDATE party SET map = ? WHERE id = ?", mapId, partyId);
    SendToParty(account, MapEvent(account, partyId));
}

// Returns the IP address at which other players reach the player's client.
std::string PublicAddressOf(const Account& account) {
    return account.Address == LoopbackAddress ? GameServers::OfBackend->Host() : account.Address;
}

// Marks the player as playing, and notifies the members. If the player is the host, this starts the race for
// all of them. If the host's client runs the race itself, `port` is the port at which the other members reach
// that client. If a game server runs the race, `port` is empty.
void StartPlaying(const Account& account, const std::string& port) {
    const std::string& partyId = account.State.currentgroupid();
    const bool isHost = IsHost(account);
    const bool hasPressedPlayTwice = isHost && IsPlaying(account.Id());
    if (hasPressedPlayTwice) return;  // the race is starting already
    MarkAsPlaying(account);
    auto event = MakePartyEvent(partyId, Frontend::GROUP_NOTIFICATION_PLAYING, account.Id());
    if (!isHost) return SendToParty(account, event);
    ClearPartyMatch(partyId);  // the match of the previous race
    constexpr int32_t maxPort = 65535;
    const int32_t portNumber = ParseNumber<int32_t>(port).value_or(0);
    const bool runsOnHostsDevice = portNumber > 0 && portNumber <= maxPort;
    // In this event, `roomcode` is the address at which the other members join. The IP address is taken from
    // the host's connection, because a client could send a false one.
    if (runsOnHostsDevice) event.set_roomcode(Format("{0}:{1}", PublicAddressOf(account), portNumber));
    SendRaceStart(account, event);
}

// Handles a message that a client has sent on the stream of its party.
void HandlePartyMessage(Account& account, const Frontend::GroupStreamObject& message,
    std::vector<Frontend::GroupStreamObject>& responses) {
    const std::string& partyId = account.State.currentgroupid();
    const bool isAboutOtherParty = !message.groupid().empty() && message.groupid() != partyId;
    if (partyId.empty() || isAboutOtherParty)  // the player has left with another client, or was removed
        return responses.push_back(
            MakePartyEvent(message.groupid(), Frontend::GROUP_NOTIFICATION_LEAVE, account.Id()));
    switch (message.type()) {
        case Frontend::GROUP_NOTIFICATION_JOIN:
            return SendPartyState(account, responses);
        case Frontend::GROUP_NOTIFICATION_MAP_CHANGE:
            return ChooseMap(account, message.mapid());
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return StartPlaying(account, message.roomcode());  // here, this field has only a port
        case Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING:
            if (IsPlayingOnOtherDevice(account)) return;  // the race there isn't finished
            MarkAsNotPlaying(account.Id());
            return SendToParty(account, MemberEvent(account, partyId, account.Id()));
        default:
            return;
    }
}
const StreamHandler groupStream(Calls::Group::GroupStream, HandlePartyMessage);

}  // namespace
}  // namespace Orvanta::Backend
