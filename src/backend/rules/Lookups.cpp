#include "rules/Lookups.h"

#include "core/Text.h"
#include "definition/common.pb.h"
#include "rules/Names.h"
#include "rules/Standings.h"
#include "store/Database.h"

namespace Orvanta::Backend {

// Fills the empty table `tally`, which has the numbers of runs, likes, dislikes and favourites of each map.
static void RebuildTally(Database& store) {
    // Adds the maps that players have built. Unpublished ones get an empty `mode`, so that map lists don't
    // contain them.
    store.Run(R"(
        INSERT INTO tally (map, name, mode, published)
        SELECT id, lower(name), iif(published > 0, mode, ''), published FROM map)");
    // Adds the numbers of likes, dislikes and favourites. Official maps aren't in the table `map`, so they
    // get a row here if they have any of these.
    //
    // SQLite needs "WHERE true" here. Otherwise, it would take the word ON in "ON CONFLICT" for the condition
    // of a join.
    store.Run(R"(
        INSERT INTO tally (map, likes, dislikes, favorites)
        SELECT map, sum(kind = 'Like'), sum(kind = 'Dislike'), sum(kind = 'Favorite') FROM mark
        WHERE true GROUP BY map ON CONFLICT DO UPDATE SET
        likes = excluded.likes, dislikes = excluded.dislikes, favorites = excluded.favorites)");
    // Adds how many runs were begun and finished on each map that players have built. The leaderboard of such
    // a map has the same id as the map.
    store.Run(R"(
        UPDATE tally SET challenges = attempts.begun, finishes = attempts.finished
        FROM attempts WHERE attempts.board = tally.map)");
}

void RebuildOutdatedLookupTables(Database& store) {
    // The version of the lookup tables. Increase it when a change of the code affects their content.
    constexpr int64_t currentVersion = 2;
    if (store.Run("PRAGMA user_version").Int(0) == currentVersion) return;
    Database::Transaction transaction(store);
    store.Run("DELETE FROM tally");     // how often maps were played and marked
    store.Run("DELETE FROM name");      // of players and maps, for searches
    store.Run("DELETE FROM standing");  // the players' scores on the leaderboards
    store.Run("DELETE FROM crowd");     // how many players have each score
    RebuildTally(store);
    // Fill the other tables again: IndexName adds names for searches, and UpdateStanding adds scores.
    for (auto map = store.Run("SELECT id, name FROM map WHERE published > 0"); map; map.Next())
        IndexName(store, NameKind::Map, map.Text(0), map.Text(1));
    commons::UserState player;
    for (auto row = store.Run("SELECT id, tag, state FROM account"); row; row.Next()) {
        IndexName(store, NameKind::Player, row.Text(0), row.Text(1));
        player.ParseFromString(row.Text(2));  // can't fail: Database has checked all states
        UpdateStanding(store, player);
    }
    store.Run(Format("PRAGMA user_version = {0}", currentVersion));
    transaction.Commit();
}

}  // namespace Orvanta::Backend
