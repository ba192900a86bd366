#include "rules/Lookups.h"

#include "core/Text.h"
#include "definition/common.pb.h"
#include "rules/Names.h"
#include "rules/Standings.h"
#include "store/Database.h"

namespace Orvanta::Backend {

static void RebuildTally(Database& store) {
    store.Run(R"(
        INSERT INTO tally (map, name, mode, published)
        SELECT id, lower(name), iif(published > 0, mode, ''), published FROM map)");
    store.Run(R"(
        INSERT INTO tally (map, likes, dislikes, favorites)
        SELECT map, sum(kind = 'Like'), sum(kind = 'Dislike'), sum(kind = 'Favorite') FROM mark WHERE true GROUP BY map
        ON CONFLICT DO UPDATE SET likes = excluded.likes, dislikes = excluded.dislikes, favorites = excluded.favorites)");
    store.Run("UPDATE tally SET challenges = begun, finishes = finished FROM attempts WHERE board = map");
}

void RebuildOldLookups(Database& store) {
    constexpr int64_t version = 2;  // increase it when the content of these tables changes
    if (store.Run("PRAGMA user_version").Int(0) == version) return;
    Database::Transaction transaction(store);
    for (const char* deletion :
        {"DELETE FROM tally", "DELETE FROM name", "DELETE FROM standing", "DELETE FROM crowd"})
        store.Run(deletion);
    RebuildTally(store);
    for (auto map = store.Run("SELECT id, name FROM map WHERE published > 0"); map; map.Next())
        IndexName(store, NameKind::Map, map.Text(0), map.Text(1));
    commons::UserState player;
    for (auto row = store.Run("SELECT id, tag, state FROM account"); row; row.Next()) {
        IndexName(store, NameKind::Player, row.Text(0), row.Text(1));
        player.ParseFromString(row.Text(2));
        player.mutable_userdata()->set_userid(row.Text(0));
        UpdateStanding(store, player);
    }
    store.Run(Format("PRAGMA user_version = {0}", version));
    transaction.Commit();
}

}  // namespace Orvanta::Backend
