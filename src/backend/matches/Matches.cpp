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

constexpr std::chrono::hours timeToReport{1};  // after that, the game server's key expires

int64_t SecondsOf(Moment moment) {
    return moment.time_since_epoch().count();
}

// Assigns the match to a server that waits on another machine, or starts one on this machine. `isHere`
// excludes other machines.
void GiveToServer(const Account& account, int64_t number, orchestrator::StandbyResponse orders, bool isHere) {
    GameServers& servers = *GameServers::OfBackend;
    std::string name, key, keyHash;
    if (const auto free = isHere ? std::nullopt : servers.TakeFree(account.Now)) {
        name = free->Name;
        keyHash = free->Key;
        orders.set_hostid(HostOf(name));
    } else {
        name = servers.NewName();
        key = NewSecret();
        keyHash = HashOf(key);
        orders.clear_hostid();
    }
    orders.set_serverid(name);
    account.Store.Run("UPDATE match SET key = ?, orders = ?, lifecycle = ? WHERE number = ?", Blob{keyHash},
        Blob{orders.SerializeAsString()}, int(orchestrator::PENDING), number);
    if (key.empty()) return;
    try {
        servers.Start(number, name, key);
    } catch (const std::exception&) {
        LogCurrentException("There is no game server");
        throw Refusal(grpc::StatusCode::NOT_FOUND, "no game server can be started");
    }
}

// Limits how many matches clients at one address can start, since each needs a process. The limit allows for
// several players behind one address.
void CheckAsker(const Account& account) {
    constexpr int most = 20;
    static const PerGame<RecentEvents> begun;
    if (account.Address == LoopbackAddress) return;
    if (begun->CountWithin(std::chrono::minutes(5), account.Now, account.Address) >= most)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "so many races haven't been needed there");
    begun->Add(account.Address, account.Now);
}

}  // namespace

void BeginMatch(Account& account, orchestrator::StandbyResponse orders) {
    CheckAsker(account);
    Database& store = account.Store;
    store.Run("UPDATE match SET key = x'', orders = x'' WHERE date < ? AND key != x''",
        SecondsOf(account.Now - timeToReport));
    store.Run("INSERT INTO match (key, port, line, orders, lifecycle, date) VALUES (x'', ?, ?, x'', ?, ?)",
        GameServers::OfBackend->Port(), account.StreamId, int(orchestrator::PENDING), SecondsOf(account.Now));
    const int64_t number = store.LastRow();

    orders.set_region(DataManager::StageInfo.begin()->second.NetRegion);
    orders.set_matchmakeid(std::to_string(number));
    orders.set_lifecycle(orchestrator::RESERVED);
    for (const commons::PlayerEntry& player : orders.players())
        store.Run("INSERT OR REPLACE INTO place (match, owner, uid) VALUES (?, ?, ?)", number,
            OwnerOf(player.userid()), player.userid());
    // Other machines don't have these maps.
    const bool isBuiltByPlayer = orders.mapcreatorid() != OfficialCreatorId;
    GiveToServer(account, number, orders, isBuiltByPlayer);
}

void ReassignToLocalServer(const Account& account, const ArrangedMatch& match) {
    GiveToServer(account, match.Number, match.Orders, true);
    account.Store.Run("UPDATE match SET date = ? WHERE number = ?", SecondsOf(account.Now), match.Number);
}

static std::optional<ArrangedMatch> Read(const Database::Rows& row) {
    if (!row) return {};
    ArrangedMatch match{row.Int(0), orchestrator::DedicatedServerLifecycle(row.Int(1)), {},
        Moment(std::chrono::seconds(row.Int(3)))};
    match.Orders.ParseFromString(row.Text(2));
    return match;
}

std::optional<ArrangedMatch> FindMatchOf(const Account& account) {
    return Read(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE line = ? ORDER BY number DESC LIMIT 1",
        account.StreamId));
}

static const PerGame<std::map<std::string, int64_t>> matchOfParty;

std::optional<ArrangedMatch> FindMatchOfParty(const Account& account) {
    const auto match = matchOfParty->find(account.State.currentgroupid());
    if (match == matchOfParty->end()) return {};
    return Read(account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE number = ?", match->second));
}

void LeadParty(const Account& account) {
    if (const auto match = FindMatchOf(account))
        (*matchOfParty)[account.State.currentgroupid()] = match->Number;
}

void ForgetMatchOf(const std::string& party) {
    matchOfParty->erase(party);
}

std::string LastMapOf(const Account& account) {
    orchestrator::StandbyResponse orders;
    orders.ParseFromString(account.Store
                               .Run(R"(SELECT orders FROM match JOIN place ON match = number
                                       WHERE owner = ? ORDER BY number DESC LIMIT 1)",
                                   account.Id())
                               .Text(0));
    return orders.mapname();
}

bool HasAssignedMatch(Database& store, std::string_view key) {
    return bool(store.Run("SELECT 1 FROM match WHERE key = ?", Blob{HashOf(key)}));
}

int64_t FindMatch(Database& store, std::string_view key) {
    const auto match = store.Run("SELECT number FROM match WHERE key = ?", Blob{HashOf(key)});
    if (!match) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this server holds no match");
    return match.Int(0);
}

std::vector<int> PortsOfMatches(Database& store, Moment now) {
    std::vector<int> ports;
    for (auto row = store.Run("SELECT DISTINCT port FROM match WHERE lifecycle = ? AND date > ?",
             int(orchestrator::ACTIVE), SecondsOf(now - timeToReport));
         row; row.Next())
        ports.push_back(int(row.Int(0)));
    return ports;
}

commons::PlayerEntry EntryOf(Account& account, const commons::MatchParticipant& player) {
    commons::UserState& state = account.State;
    const commons::UserData& owner = state.userdata();
    commons::PlayerEntry entry;
    entry.set_userid(player.uid());
    entry.set_nickname(owner.nickname());
    entry.set_mmr(owner.mmr());
    entry.set_ranked(owner.ranked());
    const std::string& pass = state.battlepass().type();
    entry.set_battlepasstype(pass == "VVIP" ? 2 : pass == "VIP" ? 1 : 0);

    const commons::HeroEntry* wanted = FindRunner(state, player.heroid());
    if (!wanted || wanted->level() == 0) wanted = FindRunner(state, state.selectedheroid());
    if (wanted) *entry.mutable_selectedhero() = *wanted;
    for (const commons::HeroEntry& runner : state.heroes())
        if (runner.level() > 0) *entry.add_ownedheroes() = runner;
    *entry.mutable_deckitems() = EquippedPowerUps(state);
    return entry;
}

}  // namespace Orvanta::Backend
