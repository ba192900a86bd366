#include "calls/Matchmake.h"

#include <algorithm>

#include "calls/Group.h"
#include "matches/GameServers.h"
#include "matches/MapChoice.h"
#include "matches/Matches.h"
#include "rules/Players.h"
#include "rules/maps/Maps.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "server/StreamHandler.h"

// Starts races on game servers. A match is for a single player, or for the members of one party. Players who
// aren't in the same party never race together. In battle runs, the game server fills the free places with
// bots.

namespace Orvanta::Backend {
namespace {

using Responses = std::vector<Frontend::MatchmakeResponse>;
using Participants = google::protobuf::RepeatedPtrField<Commons::MatchParticipant>;

Frontend::MatchmakeResponse ResponseFor(const MatchAssignment& assignment) {
    Frontend::MatchmakeResponse response;
    response.set_region(assignment.region());
    response.set_matchmakeid(assignment.matchmakeid());
    response.set_mapcreatorid(assignment.mapcreatorid());
    response.set_mapname(assignment.mapname());
    response.set_mode(assignment.matchmode());
    return response;
}

bool HasPlayer(const MatchAssignment& assignment, const std::string& playerId) {
    return std::ranges::any_of(assignment.players(),
        [&playerId](const auto& player) { return OwnerOf(player.userid()) == playerId; });
}

// Adds the party members that the host's request names, if they are reachable. Ignores the device ids in the
// request, and uses those that the members' own clients have reported.
void AddParty(Account& account, const Participants& participants, MatchAssignment& assignment) {
    const std::vector<std::string> memberIds = MembersOf(account, account.State.currentgroupid());
    for (const Commons::MatchParticipant& requested : participants) {
        const std::string memberId = OwnerOf(requested.uid());
        if (memberId == account.Id()) continue;  // RequestMatch has already added the caller
        if (!IsHost(account) || !std::ranges::count(memberIds, memberId))
            throw Refusal(grpc::StatusCode::PERMISSION_DENIED,
                "only the host can add players, and only members of the party");
        const std::string device = ActiveDeviceOf(memberId);
        const bool canRace = IsReachable(account, memberId) && !device.empty();
        if (!canRace || HasPlayer(assignment, memberId)) continue;
        const Commons::UserState memberState = StateOf(account, memberId);
        Commons::MatchParticipant participant = requested;
        participant.set_uid(Format("{0}:{1}", memberId, device));
        *assignment.add_players() = PlayerEntryOf(memberState, participant);
    }
}

// Starts a match for the player and their party. Throws a Refusal if `player` isn't the caller.
void RequestMatch(Account& account, const Commons::MatchParticipant& player, MatchAssignment assignment,
    Responses& responses, const Participants& party = {}) {
    if (!GameServers::OfBackend->AreAvailable())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there are no game servers");
    constexpr size_t maxIdLength = 128;  // bytes; must fit into Player::RPC_UpdateProfile
    const bool isCaller = player.uid().starts_with(account.Id() + ":");  // followed by the id of the device
    if (!isCaller || player.uid().size() > maxIdLength)
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "the participant's id isn't the caller's");
    const bool hasMatch = FindMatchOfStream(account).has_value();  // of an earlier request on this stream
    if (hasMatch) return;
    *assignment.add_players() = PlayerEntryOf(account.State, player);
    AddParty(account, party, assignment);
    CreateMatch(account, assignment);
    if (!party.empty()) SetPartyMatch(account);
    // This response only says that there is a match. When the game server has opened the match's room,
    // PollOwnRoom sends another response with the address of the room.
    responses.push_back(ResponseFor(assignment));
}

// Returns the caller's entry. Empty if the request doesn't name the caller; RequestMatch then rejects it.
Commons::MatchParticipant FindCaller(const Account& account, const Participants& participants) {
    for (const Commons::MatchParticipant& participant : participants)
        if (OwnerOf(participant.uid()) == account.Id()) return participant;
    return {};
}

void Matchmake(Account& account, const Frontend::MatchmakeRequest& request, Responses& responses) {
    const MapData& map = MapForRating(account.State.userdata().mmr(), LastMapOf(account));
    MatchAssignment assignment;
    assignment.set_mapcreatorid(map.MapCreatorId);
    assignment.set_mapname(map.MapName);
    assignment.set_matchmode(Commons::MAIN);
    const Participants& participants = request.participants();
    RequestMatch(account, FindCaller(account, participants), assignment, responses, participants);
}

void TimeAttack(Account& account, const Frontend::TimeAttackRequest& request, Responses& responses) {
    const auto map = FindMap(account, request.mapcreatorid(), request.mapname());
    if (!map || EnumFromName<ModeType>(map->mapmode()) != ModeType::TimeAttack)
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such map for a time attack");
    MatchAssignment assignment;
    assignment.set_mapcreatorid(map->creatorid());
    assignment.set_mapcreatortag(map->creatortag());
    assignment.set_mapname(map->mapname());
    assignment.set_matchmode(Commons::TIMEATTACK);
    Commons::MatchParticipant player;
    player.set_uid(request.uid());
    player.set_heroid(request.heroid());
    RequestMatch(account, player, assignment, responses);
}

// Returns whether the match's game server, which is on another machine, has ended or hangs. It must accept
// the match within 4 seconds after it was assigned, and open the room within 8.
bool HasRemoteServerFailed(const Account& account, const ArrangedMatch& match) {
    const bool hasAccepted = match.Lifecycle >= orchestrator::RESERVED;
    const bool hasEnded = match.Lifecycle >= orchestrator::TERMINATED;
    const std::chrono::seconds timeout{hasAccepted ? 8 : 4};
    return hasEnded || account.Now - match.AssignmentTime >= timeout;
}

// Returns whether the match's game server, which is on this machine, has ended or hangs.
bool HasLocalServerFailed(const Account& account, const ArrangedMatch& match) {
    constexpr std::chrono::seconds timeout{15};  // to open the room
    return GameServers::OfBackend->HasEnded(match.Number) || account.Now - match.AssignmentTime >= timeout;
}

// Called regularly until the game server has opened the match's room. When the room is open, adds a response
// with its address and returns true. If a server on another machine fails, starts one on this machine
// instead. If a server on this machine fails, throws a Refusal.
bool PollRoom(const Account& account, const ArrangedMatch& match, Responses& responses) {
    if (match.Lifecycle == orchestrator::ACTIVE) {
        responses.push_back(ResponseFor(match.Assignment));
        const std::string& serverAddress = match.Assignment.serverid();
        responses.back().set_roomid(serverAddress);  // the clients join the room at this address
        return true;
    }
    if (match.IsOnOtherMachine()) {
        if (HasRemoteServerFailed(account, match)) ReassignToLocalServer(account, match);
        return false;
    }
    if (!HasLocalServerFailed(account, match)) return false;
    GameServers::OfBackend->End(match.Number);
    throw Refusal(
        grpc::StatusCode::NOT_FOUND, "the game server hasn't opened the room; its log has the reason");
}

bool PollOwnRoom(Account& account, Responses& responses) {
    const std::optional<ArrangedMatch> match = FindMatchOfStream(account);
    return match && PollRoom(account, *match, responses);
}
const StreamHandler matchmake(Calls::Matchmake::Matchmake, Matchmake, PollOwnRoom);
const StreamHandler timeAttack(Calls::Matchmake::TimeAttack, TimeAttack, PollOwnRoom);

// On this stream, the clients of party members wait for the match that their host requests. WaitForHost does
// nothing, because PollHostsRoom sends the room to these clients when it is open.
using PartyResponses = std::vector<Frontend::WaitForGroupMatchmakeResponse>;
void WaitForHost(Account&, const Frontend::WaitForGroupMatchmakeRequest&, PartyResponses&) {}
bool PollHostsRoom(Account& account, PartyResponses& responses) {
    const std::optional<ArrangedMatch> match = FindPartyMatch(account);
    if (!match) return false;  // the host hasn't requested it yet
    Responses rooms;
    const bool isOver = PollRoom(account, *match, rooms);
    for (const Frontend::MatchmakeResponse& room : rooms) *responses.emplace_back().mutable_response() = room;
    return isOver;
}
const StreamHandler waitForHost(Calls::Group::WaitForGroupMatchmake, WaitForHost, PollHostsRoom);

}  // namespace
}  // namespace Orvanta::Backend
