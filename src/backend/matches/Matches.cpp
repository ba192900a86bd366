#include "matches/Matches.h"

#include <map>

#include "core/GameInstance.h"
#include "core/Log.h"
#include "data/maps/OfficialMaps.h"
#include "data/regions/StageInfo.h"
#include "matches/GameServers.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/RecentEvents.h"
#include "store/Database.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

namespace {

constexpr std::chrono::hours reportPeriod{1};  // after that, the game server's key expires

// Stores the assignment, so that the game server with this key gets the match.
void StoreAssignment(const Account& account, int64_t matchNumber, const MatchAssignment& assignment,
    const std::string& keyHash) {
    account.Store.Run("UPDATE match SET key = ?, orders = ?, lifecycle = ? WHERE number = ?", Blob{keyHash},
        Blob{assignment.SerializeAsString()}, int(orchestrator::PENDING), matchNumber);
}

// Assigns the match to a server that waits on another machine. Returns false if there is none.
bool AssignRemoteServer(const Account& account, int64_t matchNumber, MatchAssignment assignment) {
    const auto server = GameServers::OfBackend->ReserveWaitingServer(account.Now);
    if (!server) return false;
    assignment.set_hostid(HostOf(server->Address));
    assignment.set_serverid(server->Address);
    StoreAssignment(account, matchNumber, assignment, server->KeyHash);
    return true;
}

// Assigns the match to a new server on this machine.
void AssignLocalServer(const Account& account, int64_t matchNumber, MatchAssignment assignment) {
    GameServers& servers = *GameServers::OfBackend;
    const std::string address = servers.NewServerAddress();
    const std::string key = NewSecret();
    assignment.clear_hostid();  // set only for servers on other machines
    assignment.set_serverid(address);
    StoreAssignment(account, matchNumber, assignment, HashOf(key));
    try {
        servers.Start(matchNumber, address, key);
    } catch (const std::exception&) {
        LogCurrentException("Can't start a game server");
        throw Refusal(grpc::StatusCode::NOT_FOUND, "the backend can't start a game server");
    }
}

// Limits how many matches the clients at one address can start within 5 minutes, because each match needs a
// process. The limit allows for several players behind one address.
void LimitNewMatches(const Account& account) {
    constexpr int maxMatches = 20;
    static PerGameInstance<RecentEvents> newMatches;
    if (account.Address == LoopbackAddress) return;
    if (newMatches->CountWithin(std::chrono::minutes(5), account.Now, account.Address) >= maxMatches)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED,
            "this address has started too many matches within 5 minutes");
    newMatches->Add(account.Address, account.Now);
}

// Removes the keys and assignments of old matches, so that their game servers can't report results any more.
void ExpireOldMatches(const Account& account) {
    account.Store.Run(
        "UPDATE match SET key = x'', orders = x'' WHERE date < ? AND key != x''", account.Now - reportPeriod);
}

// Adds a match that has no game server yet, and returns its number. The columns `key` and `orders` stay empty
// until StoreAssignment sets them.
int64_t AddMatch(const Account& account) {
    account.Store.Run(
        "INSERT INTO match (key, port, line, orders, lifecycle, date) VALUES (x'', ?, ?, x'', ?, ?)",
        GameServers::OfBackend->Port(), account.StreamId, int(orchestrator::PENDING), account.Now);
    return account.Store.LastRowId();
}

void AddPlayer(const Account& account, int64_t matchNumber, const std::string& uid) {
    account.Store.Run(
        "INSERT OR REPLACE INTO place (match, owner, uid) VALUES (?, ?, ?)", matchNumber, OwnerOf(uid), uid);
}

}  // namespace

void CreateMatch(Account& account, MatchAssignment assignment) {
    LimitNewMatches(account);
    ExpireOldMatches(account);
    const int64_t matchNumber = AddMatch(account);
    for (const commons::PlayerEntry& player : assignment.players())
        AddPlayer(account, matchNumber, player.userid());

    // The backend doesn't know in which region it is, so it names the first one.
    const std::string& firstRegion = DataManager::StageInfo.begin()->second.NetRegion;
    assignment.set_region(firstRegion);
    assignment.set_matchmakeid(std::to_string(matchNumber));
    assignment.set_lifecycle(orchestrator::RESERVED);
    // Game servers on other machines don't have the files of players' maps.
    const bool isOfficialMap = assignment.mapcreatorid() == OfficialCreatorId;
    const bool isAssigned = isOfficialMap && AssignRemoteServer(account, matchNumber, assignment);
    if (!isAssigned) AssignLocalServer(account, matchNumber, assignment);
}

void ReassignToLocalServer(const Account& account, const ArrangedMatch& match) {
    AssignLocalServer(account, match.Number, match.Assignment);
    account.Store.Run("UPDATE match SET date = ? WHERE number = ?", account.Now, match.Number);
}

// Reads the columns number, lifecycle, orders and date.
static std::optional<ArrangedMatch> ReadMatch(const Database::Rows& row) {
    if (!row) return std::nullopt;
    enum { Number, Lifecycle, Orders, Date };
    ArrangedMatch match{.Number = row.Int(Number),
        .Lifecycle = orchestrator::DedicatedServerLifecycle(row.Int(Lifecycle)),
        .Assignment = {},
        .AssignmentTime = row.Time(Date)};
    match.Assignment.ParseFromString(row.Text(Orders));
    return match;
}

std::optional<ArrangedMatch> FindMatchOfStream(const Account& account) {
    return ReadMatch(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE line = ? ORDER BY number DESC LIMIT 1",
        account.StreamId));
}

static PerGameInstance<std::map<std::string, int64_t>> matchNumbersByParty;  // by party id

std::optional<ArrangedMatch> FindPartyMatch(const Account& account) {
    const auto matchNumber = matchNumbersByParty->find(account.State.currentgroupid());
    if (matchNumber == matchNumbersByParty->end()) return std::nullopt;
    return ReadMatch(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE number = ?", matchNumber->second));
}

void SetPartyMatch(const Account& account) {
    if (account.State.currentgroupid().empty()) return;
    if (const auto match = FindMatchOfStream(account))
        (*matchNumbersByParty)[account.State.currentgroupid()] = match->Number;
}

void ClearPartyMatch(const std::string& partyId) {
    matchNumbersByParty->erase(partyId);
}

std::string LastMapOf(const Account& account) {
    const auto latestMatch = account.Store.Run(
        "SELECT orders FROM match JOIN place ON match = number WHERE owner = ? ORDER BY number DESC LIMIT 1",
        account.Id());
    MatchAssignment assignment;
    assignment.ParseFromString(latestMatch.Text(0));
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
             int(orchestrator::ACTIVE), now - reportPeriod);
         row; row.Next())
        ports.push_back(int(row.Int(0)));
    return ports;
}

commons::PlayerEntry PlayerEntryOf(const commons::UserState& state, const commons::MatchParticipant& player) {
    const commons::UserData& userData = state.userdata();
    commons::PlayerEntry entry;
    entry.set_userid(player.uid());  // the ids of the player and the device
    entry.set_nickname(userData.nickname());
    entry.set_mmr(userData.mmr());
    entry.set_ranked(userData.ranked());
    entry.set_battlepasstype(int(PassTypeOf(state.battlepass())));

    const commons::HeroEntry* runner = FindRunner(state, player.heroid());
    if (!runner || !IsUnlocked(*runner)) runner = FindRunner(state, state.selectedheroid());
    if (runner) *entry.mutable_selectedhero() = *runner;
    for (const commons::HeroEntry& owned : state.heroes())
        if (IsUnlocked(owned)) *entry.add_ownedheroes() = owned;
    *entry.mutable_deckitems() = EquippedItems(state);
    return entry;
}

}  // namespace Orvanta::Backend
