/*
 * Keeps each mark in two places: in the lists of the player's own state, and in the database,
 * where `mark` holds who has marked what and `tally` holds the totals. SetMark and RemoveMark
 * change the state first, then `mark`, and touch `tally` only if `mark` has really changed. So
 * repeated calls don't distort the totals, which AddMarkCounts reads.
 */
#include "rules/maps/MapMarks.h"

#include <algorithm>

#include "core/Text.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Returns the document ids of the maps that the player has given this mark.
auto& MarkedMaps(Commons::UserState& state, MapMark mark) {
    // The result refers to the list inside the state, so callers change the account itself. A new
    // kind of mark needs its own branch, or it would end up among the dislikes.
    if (mark == MapMark::Favorite) return *state.mutable_favoritemaps();
    return mark == MapMark::Like ? *state.mutable_likedmaps() : *state.mutable_dislikedmaps();
}

void RemoveFromState(Account& account, MapMark mark, const std::string& docId) {
    auto& docIds = MarkedMaps(account.State, mark);
    // Erases every occurrence and keeps the order of the others. Does nothing if the map isn't in
    // the list.
    docIds.erase(std::remove(docIds.begin(), docIds.end(), docId), docIds.end());
}

constexpr int OneMore = 1, OneLess = -1;

// Adds `change` to the number of players who have given the map this mark.
void ChangeTally(Database& store, MapMark mark, const std::string& docId, int change) {
    // Like becomes "likes", so the names in MapMark must match the columns of `tally`. A column
    // name can't be bound as a parameter, hence the Format.
    const std::string column = Lower(EnumName(mark)) + "s";
    store.Run(
        Format("INSERT INTO tally (map, {0}) VALUES (?, 1) ON CONFLICT DO UPDATE SET {0} = {0} + ?", column),
        docId, change);
}

}  // namespace

void SetMark(Account& account, MapMark mark, const std::string& docId) {
    // Goes through RemoveMark so that the opposite total falls too: with 5 likes and 2 dislikes, a
    // player who changes from Dislike to Like leaves 6 and 1.
    if (mark == MapMark::Like) RemoveMark(account, MapMark::Dislike, docId);
    if (mark == MapMark::Dislike) RemoveMark(account, MapMark::Like, docId);
    RemoveFromState(account, mark, docId);  // avoids a duplicate
    MarkedMaps(account.State, mark).Add()->assign(docId);

    const bool isNew = account.Store.Change("INSERT OR IGNORE INTO mark (map, kind, owner) VALUES (?, ?, ?)",
        docId, EnumName(mark), account.Id());
    // If the player had already set this mark, the insert was ignored and the map must not be
    // counted again.
    if (isNew) ChangeTally(account.Store, mark, docId, OneMore);
}

void RemoveMark(Account& account, MapMark mark, const std::string& docId) {
    RemoveFromState(account, mark, docId);
    const bool existed = account.Store.Change(
        "DELETE FROM mark WHERE map = ? AND kind = ? AND owner = ?", docId, EnumName(mark), account.Id());
    if (existed) ChangeTally(account.Store, mark, docId, OneLess);
}

void RemoveAllMarks(Account& account) {
    for (const MapMark mark : {MapMark::Favorite, MapMark::Like, MapMark::Dislike}) {
        // Calls RemoveMark for each map instead of clearing the list, because the rows in `mark`
        // and the totals must go as well.
        const auto docIds = MarkedMaps(account.State, mark);  // a copy, because RemoveMark changes the list
        for (const std::string& docId : docIds) RemoveMark(account, mark, docId);
    }
}

void AddMarkCounts(const Account& account, Commons::MapEntry& map) {
    const auto marks =
        account.Store.Run("SELECT likes, dislikes, favorites FROM tally WHERE map = ?", map.docid());
    map.set_likes(uint32_t(marks.Int(0)));
    map.set_dislikes(uint32_t(marks.Int(1)));
    map.set_favorites(uint32_t(marks.Int(2)));
}

}  // namespace Orvanta::Backend
