/*
 * Brings a player into a race on a game server. Matchmake and TimeAttack choose the map and write
 * the orders, and Begin checks the player, begins the match and sends a first answer without a
 * room. TellOfRoom then looks the match up again and sends the same answer with the room's id once
 * the server is active, or gives up on it.
 */
#include "calls/Matchmake.h"

#include "matches/GameServers.h"
#include "matches/MapChoice.h"
#include "matches/Matches.h"
#include "rules/maps/Maps.h"
#include "server/StreamAnswer.h"

// Races with others. While nobody else looks for one, the game server fills up with bots at once.

namespace Orvanta::Backend {
namespace {

using Answers = std::vector<Frontend::MatchmakeResponse>;

Frontend::MatchmakeResponse AnswerFor(const orchestrator::StandbyResponse& orders) {
    Frontend::MatchmakeResponse answer;
    answer.set_region(orders.region());
    answer.set_matchmakeid(orders.matchmakeid());
    answer.set_mapcreatorid(orders.mapcreatorid());
    answer.set_mapname(orders.mapname());
    answer.set_mode(orders.matchmode());
    return answer;
}

// Nobody is given a place in another's name.
void Begin(Account& account, const Commons::MatchParticipant& player, orchestrator::StandbyResponse orders,
    Answers& answers) {
    // Asked first, so that no match is begun that nobody could hold.
    if (!GameServers::OfBackend->AreThere())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there are no game servers");
    constexpr size_t longest = 128;  // that a match can name
    // The colon belongs to the test: without it "kim" could also speak for "kimberly:1". An empty
    // uid fails here too.
    if (!player.uid().starts_with(account.Id() + ":") || player.uid().size() > longest)
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "this is somebody else");
    if (FindMatchOf(account)) return;  // he only answers how fast his line is
    *orders.add_players() = EntryOf(account, player);
    // Neither caller sets the region or matchmakeid that AnswerFor reads, so the answer is made
    // only after BeginMatch has had the orders.
    BeginMatch(account, orders);
    answers.push_back(AnswerFor(orders));
}

void Matchmake(Account& account, const Frontend::MatchmakeRequest& request, Answers& answers) {
    if (request.participants_size() > 1)
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "the others aren't in a party with this player");
    const MapData& map = MapFor(account.State.userdata().mmr(), LastMapOf(account));
    orchestrator::StandbyResponse orders;
    orders.set_mapcreatorid(map.MapCreatorId);
    orders.set_mapname(map.MapName);
    orders.set_matchmode(Commons::MAIN);
    // A request without participants passes on an empty one, whose missing uid Begin refuses.
    Begin(account, request.participants_size() ? request.participants(0) : Commons::MatchParticipant(),
        orders, answers);
}

void TimeAttack(Account& account, const Frontend::TimeAttackRequest& request, Answers& answers) {
    const auto map = FindMap(account, request.mapcreatorid(), request.mapname());
    if (!map || EnumFromName<ModeType>(map->mapmode()) != ModeType::TimeAttack)
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such map for a time attack");
    orchestrator::StandbyResponse orders;
    orders.set_mapcreatorid(map->creatorid());
    orders.set_mapname(map->mapname());
    orders.set_matchmode(Commons::TIMEATTACK);
    Commons::MatchParticipant player;
    player.set_uid(request.uid());
    player.set_heroid(request.heroid());
    Begin(account, player, orders, answers);
}

// The room is open when its server says so.
bool TellOfRoom(Account& account, Answers& news) {
    constexpr std::chrono::seconds patience{15};
    const std::optional<ArrangedMatch> match = FindMatchOf(account);
    if (!match) return false;
    // Tested before the patience below, so a room that is open is never given up for its age.
    if (match->Lifecycle == orchestrator::ACTIVE) {
        news.push_back(AnswerFor(match->Orders));
        news.back().set_roomid(match->Orders.serverid());
        return true;
    }
    GameServers& servers = *GameServers::OfBackend;
    // A match begun 14 seconds ago still waits, and at 15 it is ended. A server that has ended
    // already isn't waited for.
    if (!servers.HasEnded(match->Number) && account.Now - match->Begun < patience) return false;
    servers.End(match->Number);
    throw Refusal(grpc::StatusCode::NOT_FOUND, "the game server can't begin; its log says why");
}

// Both calls can share TellOfRoom, as it needs only the account to find the match.
const StreamAnswer matchmake(Calls::Matchmake::Matchmake, Matchmake, TellOfRoom);
const StreamAnswer timeAttack(Calls::Matchmake::TimeAttack, TimeAttack, TellOfRoom);

}  // namespace
}  // namespace Orvanta::Backend
