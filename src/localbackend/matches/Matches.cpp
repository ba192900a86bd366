/*
 * Keeps the matches with others in the database, from the orders for a new game server to the
 * questions asked about them later. BeginMatch writes the match and its places, then starts the
 * server with a key. FindMatch knows the server again by that key, while players find their match
 * by line or place. A match's key and orders are emptied once it is older than timeToReport, so
 * the lookups must cope with empty orders.
 */
#include "matches/Matches.h"

#include "core/Log.h"
#include "data/regions/StageInfo.h"
#include "matches/GameServers.h"
#include "rules/Collection.h"
#include "server/Database.h"
#include "server/Secrets.h"

namespace Orvanta::Backend {

namespace {

constexpr std::chrono::hours timeToReport{1};  // for a server, of its match

int64_t SecondsOf(Moment moment) {
    return moment.time_since_epoch().count();
}

}  // namespace

void BeginMatch(Account& account, orchestrator::StandbyResponse orders) {
    Database& store = account.Store;
    // Old matches keep their row but lose their key, after which FindMatch can't find them by it.
    // The second condition passes over rows that were emptied before.
    store.Run("UPDATE match SET key = x'', orders = x'' WHERE date < ? AND key != x''",
        SecondsOf(account.Now - timeToReport));
    GameServers& servers = *GameServers::OfBackend;
    // The table gets the hash alone. The key itself is handed to the new server and is not kept
    // here.
    const std::string key = NewSecret(), name = GameServers::OfBackend->NewName();
    // The orders are empty at first, because they must contain the number of the match, and that
    // number is known only after the row is there.
    store.Run("INSERT INTO match (key, port, line, orders, lifecycle, date) VALUES (?, ?, ?, x'', ?, ?)",
        Blob{HashOf(key)}, servers.Port(), account.Line, int(orchestrator::PENDING), SecondsOf(account.Now));
    // Must be read before anything else is inserted, or it would be the number of another row.
    const int64_t number = store.LastRow();

    orders.set_region(DataManager::StageInfo.begin()->second.NetRegion);
    orders.set_serverid(name);
    orders.set_matchmakeid(std::to_string(number));
    orders.set_lifecycle(orchestrator::RESERVED);
    store.Run("UPDATE match SET orders = ? WHERE number = ?", Blob{orders.SerializeAsString()}, number);
    for (const commons::PlayerEntry& player : orders.players())
        store.Run("INSERT OR REPLACE INTO place (match, owner, uid) VALUES (?, ?, ?)", number,
            OwnerOf(player.userid()), player.userid());
    // The row and the places are written before the start, so a server that speaks up at once
    // finds its match.
    try {
        servers.Start(number, name, key, orders.matchmode() == commons::MAIN);
    } catch (const std::exception&) {
        LogCurrentException("There is no game server");
        throw Refusal(grpc::StatusCode::NOT_FOUND, "no game server can be started");
    }
}

// The highest number is the latest match of the line. Its state is taken from the column, since
// the orders still say RESERVED, as they were written at the start.
std::optional<ArrangedMatch> FindMatchOf(const Account& account) {
    const auto row = account.Store.Run(
        "SELECT number, lifecycle, orders, date FROM match WHERE line = ? ORDER BY number DESC LIMIT 1",
        account.Line);
    if (!row) return {};
    ArrangedMatch match{row.Int(0), orchestrator::DedicatedServerLifecycle(row.Int(1)), {},
        Moment(std::chrono::seconds(row.Int(3)))};
    match.Orders.ParseFromString(row.Text(2));
    return match;
}

std::string LastMapOf(const Account& account) {
    orchestrator::StandbyResponse orders;
    // Orders that have been emptied parse into a message with nothing set, and the name of the map
    // is then empty.
    orders.ParseFromString(account.Store
                               .Run(R"(SELECT orders FROM match JOIN place ON match = number
                                       WHERE owner = ? ORDER BY number DESC LIMIT 1)",
                                   account.Id())
                               .Text(0));
    return orders.mapname();
}

int64_t FindMatch(Database& store, std::string_view key) {
    const auto match = store.Run("SELECT number FROM match WHERE key = ?", Blob{HashOf(key)});
    if (!match) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this server holds no match");
    return match.Int(0);
}

// Several matches may share a port, which is listed once. A match that is still ACTIVE after
// timeToReport is left out.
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

    // A runner at level 0 counts as not owned. If the wanted one is missing or at that level, the
    // selected one takes its place; if that can't be found either, the entry has no selected hero.
    const commons::HeroEntry* wanted = FindRunner(state, player.heroid());
    if (!wanted || wanted->level() == 0) wanted = FindRunner(state, state.selectedheroid());
    if (wanted) *entry.mutable_selectedhero() = *wanted;
    for (const commons::HeroEntry& runner : state.heroes())
        if (runner.level() > 0) *entry.add_ownedheroes() = runner;
    // The outer loop goes by what is equipped, so the items keep that order, and an id that isn't
    // owned adds nothing.
    for (const int id : state.equippeddeckitemids())
        for (const commons::DeckItemEntry& item : state.owneddeckitems())
            if (item.deckitemid() == id) *entry.add_deckitems() = item;
    return entry;
}

}  // namespace Orvanta::Backend
