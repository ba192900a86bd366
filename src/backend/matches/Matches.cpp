#include "matches/Matches.h"

#include <map>

#include "core/GameInstance.h"
#include "core/Log.h"
#include "data/maps/OfficialMaps.h"
#include "data/regions/StageInfo.h"
#include "matches/GameServers.h"
#include "rules/Collection.h"
#include "rules/RecentEvents.h"
#include "store/Database.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

namespace {

constexpr std::chrono::hours reportPeriod{1};  // after that, the game server's key expires

int64_t SecondsOf(Moment moment) {
    return moment.time_since_epoch().count();
}

enum class ServerChoice { Any, OnlyLocal };

// Assigns the match to a server that waits on another machine. If there is none, or if it must be a local
// one, starts a server on this machine.
void AssignServer(
    const Account& account, int64_t number, orchestrator::StandbyResponse assignment, ServerChoice choice) {
    GameServers& servers = *GameServers::OfBackend;
    std::string name, key, keyHash;
    if (const auto free =
            choice == ServerChoice::Any ? servers.ReserveFreeServer(account.Now) : std::nullopt) {
        name = free->Name;
        keyHash = free->KeyHash;
        assignment.set_hostid(HostOf(name));
    } else {
        name = servers.NewServerName();
        key = NewSecret();
        keyHash = HashOf(key);
        assignment.clear_hostid();
    }
    assignment.set_serverid(name);
    account.Store.Run("UPDATE match SET key = ?, orders = ?, lifecycle = ? WHERE number = ?", Blob{keyHash},
        Blob{assignment.SerializeAsString()}, int(orchestrator::PENDING), number);
    if (key.empty()) return;
    try {
        servers.Start(number, name, key);
    } catch (const std::exception&) {
        LogCurrentException("Can't start a game server");
        throw Refusal(grpc::StatusCode::NOT_FOUND, "the backend can't start a game server");
    }
}

// Limits how many matches clients at one address can start, since each needs a process. The limit allows for
// several players behind one address.
void LimitNewMatches(const Account& account) {
    constexpr int maxMatches = 20;
    static const PerGame<RecentEvents> matches;
    if (account.Address == LoopbackAddress) return;
    if (matches->CountWithin(std::chrono::minutes(5), account.Now, account.Address) >= maxMatches)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED,
            "this address has started too many matches within 5 minutes");
    matches->Add(account.Address, account.Now);
}

}  // namespace

void CreateMatch(Account& account, orchestrator::StandbyResponse assignment) {
    LimitNewMatches(account);
    Database& store = account.Store;
    store.Run("UPDATE match SET key = x'', orders = x'' WHERE date < ? AND key != x''",
        SecondsOf(account.Now - reportPeriod));
    store.Run("INSERT INTO match (key, port, line, orders, lifecycle, date) VALUES (x'', ?, ?, x'', ?, ?)",
        GameServers::OfBackend->Port(), account.StreamId, int(orchestrator::PENDING), SecondsOf(account.Now));
    const int64_t number = store.LastRowId();

    assignment.set_region(DataManager::StageInfo.begin()->second.NetRegion);
    assignment.set_matchmakeid(std::to_string(number));
    assignment.set_lifecycle(orchestrator::RESERVED);
    for (const commons::PlayerEntry& player : assignment.players())
        store.Run("INSERT OR REPLACE INTO place (match, owner, uid) VALUES (?, ?, ?)", number,
            OwnerOf(player.userid()), player.userid());
    // Game servers on other machines don't have the files of players' maps.
    const bool isBuiltByPlayer = assignment.mapcreatorid() != OfficialCreatorId;
    AssignServer(account, number, assignment, isBuiltByPlayer ? ServerChoice::OnlyLocal : ServerChoice::Any);
}

void ReassignToLocalServer(const Account& account, const ArrangedMatch& match) {
    AssignServer(account, match.Number, match.Assignment, ServerChoice::OnlyLocal);
    account.Store.Run("UPDATE match SET date = ? WHERE number = ?", SecondsOf(account.Now), match.Number);
}

static std::optional<ArrangedMatch> ReadMatch(const Database::Rows& row) {
    if (!row) return {};
    ArrangedMatch match{row.Int(0), orchestrator::DedicatedServerLifecycle(row.Int(1)), {},
        Moment(std::chrono::seconds(row.Int(3)))};
    match.Assignment.ParseFromString(row.Text(2));
    return match;
}

std::optional<ArrangedMatch> FindRequestedMatch(const Account& account) {
    return ReadMatch(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE line = ? ORDER BY number DESC LIMIT 1",
        account.StreamId));
}

static const PerGame<std::map<std::string, int64_t>> matchesByParty;

std::optional<ArrangedMatch> FindPartyMatch(const Account& account) {
    const auto match = matchesByParty->find(account.State.currentgroupid());
    if (match == matchesByParty->end()) return {};
    return ReadMatch(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE number = ?", match->second));
}

void SetPartyMatch(const Account& account) {
    if (account.State.currentgroupid().empty()) return;
    if (const auto match = FindRequestedMatch(account))
        (*matchesByParty)[account.State.currentgroupid()] = match->Number;
}

void ClearPartyMatch(const std::string& party) {
    matchesByParty->erase(party);
}

std::string LastMapOf(const Account& account) {
    orchestrator::StandbyResponse assignment;
    assignment.ParseFromString(account.Store
                                   .Run(R"(SELECT orders FROM match JOIN place ON match = number
                                       WHERE owner = ? ORDER BY number DESC LIMIT 1)",
                                       account.Id())
                                   .Text(0));
    return assignment.mapname();
}

bool HasAssignedMatch(Database& store, std::string_view key) {
    return bool(store.Run("SELECT 1 FROM match WHERE key = ?", Blob{HashOf(key)}));
}

int64_t FindMatch(Database& store, std::string_view key) {
    const auto match = store.Run("SELECT number FROM match WHERE key = ?", Blob{HashOf(key)});
    if (!match) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this game server has no match");
    return match.Int(0);
}

std::vector<int> PortsOfRunningMatches(Database& store, Moment now) {
    std::vector<int> ports;
    for (auto row = store.Run("SELECT DISTINCT port FROM match WHERE lifecycle = ? AND date > ?",
             int(orchestrator::ACTIVE), SecondsOf(now - reportPeriod));
         row; row.Next())
        ports.push_back(int(row.Int(0)));
    return ports;
}

commons::PlayerEntry PlayerEntryOf(Account& account, const commons::MatchParticipant& player) {
    commons::UserState& state = account.State;
    const commons::UserData& userData = state.userdata();
    commons::PlayerEntry entry;
    entry.set_userid(player.uid());
    entry.set_nickname(userData.nickname());
    entry.set_mmr(userData.mmr());
    entry.set_ranked(userData.ranked());
    const std::string& pass = state.battlepass().type();
    entry.set_battlepasstype(pass == "VVIP" ? 2 : pass == "VIP" ? 1 : 0);

    const commons::HeroEntry* selected = FindRunner(state, player.heroid());
    if (!selected || selected->level() == 0) selected = FindRunner(state, state.selectedheroid());
    if (selected) *entry.mutable_selectedhero() = *selected;
    for (const commons::HeroEntry& runner : state.heroes())
        if (runner.level() > 0) *entry.add_ownedheroes() = runner;
    *entry.mutable_deckitems() = EquippedPowerUps(state);
    return entry;
}

}  // namespace Orvanta::Backend
