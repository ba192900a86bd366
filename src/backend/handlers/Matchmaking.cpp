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

// Starts matched races. Each player or party gets a match of their own, which the game server fills up with
// bots in battle runs.

namespace Orvanta::Backend {
namespace {

using Answers = std::vector<Frontend::MatchmakeResponse>;
using Participants = google::protobuf::RepeatedPtrField<Commons::MatchParticipant>;

Frontend::MatchmakeResponse AnswerFor(const orchestrator::StandbyResponse& orders) {
    Frontend::MatchmakeResponse answer;
    answer.set_region(orders.region());
    answer.set_matchmakeid(orders.matchmakeid());
    answer.set_mapcreatorid(orders.mapcreatorid());
    answer.set_mapname(orders.mapname());
    answer.set_mode(orders.matchmode());
    return answer;
}

// Adds the party members from the host's request who are reachable. Their devices aren't taken from the
// request, but from what their own clients have reported.
void AddParty(Account& account, const Participants& participants, orchestrator::StandbyResponse& orders) {
    const std::vector<std::string> members = MembersOf(account, account.State.currentgroupid());
    for (const Commons::MatchParticipant& each : participants) {
        const std::string player = OwnerOf(each.uid());
        if (player == account.Id()) continue;
        if (!IsHost(account) || !std::ranges::count(members, player))
            throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "only a host brings others, out of the party");
        const std::string device = ActiveDeviceOf(player);
        const auto hasPlace = [&player](const auto& place) { return OwnerOf(place.userid()) == player; };
        if (!IsReachable(account, player) || device.empty() ||
            std::ranges::any_of(orders.players(), hasPlace))
            continue;
        Commons::UserState state = StateOf(account, player);
        Account member{state, account.Now, account.Store};
        Commons::MatchParticipant place = each;
        place.set_uid(Format("{0}:{1}", player, device));
        *orders.add_players() = EntryOf(member, place);
    }
}

// Starts a match for the player and their party. Throws a Refusal if `player` names another account.
void Begin(Account& account, const Commons::MatchParticipant& player, orchestrator::StandbyResponse orders,
    Answers& answers, const Participants& party = {}) {
    if (!GameServers::OfBackend->AreThere())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there are no game servers");
    constexpr size_t longest = 128;  // bytes; must fit into Player::RPC_UpdateProfile
    if (!player.uid().starts_with(account.Id() + ":") || player.uid().size() > longest)
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "this is somebody else");
    if (FindMatchOf(account)) return;  // clients repeat the request to answer a latency check
    *orders.add_players() = EntryOf(account, player);
    AddParty(account, party, orders);
    BeginMatch(account, orders);
    if (!party.empty()) LeadParty(account);
    answers.push_back(AnswerFor(orders));
}

void Matchmake(Account& account, const Frontend::MatchmakeRequest& request, Answers& answers) {
    const MapData& map = MapFor(account.State.userdata().mmr(), LastMapOf(account));
    orchestrator::StandbyResponse orders;
    orders.set_mapcreatorid(map.MapCreatorId);
    orders.set_mapname(map.MapName);
    orders.set_matchmode(Commons::MAIN);
    const auto& players = request.participants();
    const auto isOwn = [&account](const auto& player) { return OwnerOf(player.uid()) == account.Id(); };
    const auto own = std::ranges::find_if(players, isOwn);
    Begin(account, own == players.end() ? Commons::MatchParticipant() : *own, orders, answers, players);
}

void TimeAttack(Account& account, const Frontend::TimeAttackRequest& request, Answers& answers) {
    const auto map = FindMap(account, request.mapcreatorid(), request.mapname());
    if (!map || EnumFromName<ModeType>(map->mapmode()) != ModeType::TimeAttack)
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such map for a time attack");
    orchestrator::StandbyResponse orders;
    orders.set_mapcreatorid(map->creatorid());
    orders.set_mapcreatortag(map->creatortag());
    orders.set_mapname(map->mapname());
    orders.set_matchmode(Commons::TIMEATTACK);
    Commons::MatchParticipant player;
    player.set_uid(request.uid());
    player.set_heroid(request.heroid());
    Begin(account, player, orders, answers);
}

// Returns whether the game server on another machine has ended or hangs. It has 4 seconds to accept the
// match, and 8 to open the room.
bool IsLost(const Account& account, const ArrangedMatch& match) {
    const std::chrono::seconds patience{match.Lifecycle < orchestrator::RESERVED ? 4 : 8};
    return match.Lifecycle >= orchestrator::TERMINATED || account.Now - match.Begun >= patience;
}

// Returns true and adds the room's address once the game server has opened the room. If a server on another
// machine fails, starts one on this machine. If that fails too, throws a Refusal.
bool TellOfRoom(const Account& account, const std::optional<ArrangedMatch>& match, Answers& news) {
    constexpr std::chrono::seconds patience{15};
    if (!match) return false;
    if (match->Lifecycle == orchestrator::ACTIVE) {
        news.push_back(AnswerFor(match->Orders));
        news.back().set_roomid(match->Orders.serverid());
        return true;
    }
    if (match->IsElsewhere()) {
        if (IsLost(account, *match)) ReassignToLocalServer(account, *match);
        return false;
    }
    GameServers& servers = *GameServers::OfBackend;
    if (!servers.HasEnded(match->Number) && account.Now - match->Begun < patience) return false;
    servers.End(match->Number);
    throw Refusal(grpc::StatusCode::NOT_FOUND, "the game server can't begin; its log says why");
}

bool TellOfOwnRoom(Account& account, Answers& news) {
    return TellOfRoom(account, FindMatchOf(account), news);
}
const StreamHandler matchmake(Calls::Matchmake::Matchmake, Matchmake, TellOfOwnRoom);
const StreamHandler timeAttack(Calls::Matchmake::TimeAttack, TimeAttack, TellOfOwnRoom);

// The other members of a party wait for the room that the host's request finds.
using PartyAnswers = std::vector<Frontend::WaitForGroupMatchmakeResponse>;
void WaitForHost(Account&, const Frontend::WaitForGroupMatchmakeRequest&, PartyAnswers&) {}
bool TellOfHostsRoom(Account& account, PartyAnswers& news) {
    Answers rooms;
    const bool isOver = TellOfRoom(account, FindMatchOfParty(account), rooms);
    for (const Frontend::MatchmakeResponse& room : rooms) *news.emplace_back().mutable_response() = room;
    return isOver;
}
const StreamHandler waitForHost(Calls::Group::WaitForGroupMatchmake, WaitForHost, TellOfHostsRoom);

}  // namespace
}  // namespace Orvanta::Backend
