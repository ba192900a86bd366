/*
 * Keeps a player's marks twice: as lists in the account's state and as rows for all players, from
 * which they are counted. SetMark changes both, so marks should go through it to keep them in
 * step.
 */
#include "rules/maps/MapMarks.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "server/Database.h"

namespace Orvanta::Backend {

namespace {

auto& ListOf(Commons::UserState& state, MapMark mark) {
    if (mark == MapMark::Favorite) return *state.mutable_favoritemaps();
    return mark == MapMark::Like ? *state.mutable_likedmaps() : *state.mutable_dislikedmaps();
}

}  // namespace

uint32_t CountMarks(const Account& account, MapMark mark, const std::string& docId) {
    return uint32_t(
        account.Store.Run("SELECT COUNT(*) FROM mark WHERE map = ? AND kind = ?", docId, EnumName(mark))
            .Int(0));
}

void SetMark(Account& account, MapMark mark, const std::string& docId, bool isSet) {
    // Takes back the opposite mark first. The inner call passes false, so it goes no deeper.
    // Favorites stand apart from both.
    if (isSet && mark != MapMark::Favorite)
        SetMark(account, mark == MapMark::Like ? MapMark::Dislike : MapMark::Like, docId, false);
    auto& marked = ListOf(account.State, mark);
    // Removed even when it is about to be added, so a map is listed once and moves to the end: A,
    // B, C becomes B, C, A when A is set again.
    marked.erase(std::remove(marked.begin(), marked.end(), docId), marked.end());
    if (isSet) marked.Add()->assign(docId);
    // Both statements take map, kind and owner in this order. The kind is stored by its enum name,
    // so renaming a value would cut off the rows that have the old one.
    account.Store.Run(isSet ? "INSERT OR IGNORE INTO mark (map, kind, owner) VALUES (?, ?, ?)"
                            : "DELETE FROM mark WHERE map = ? AND kind = ? AND owner = ?",
        docId, EnumName(mark), account.Id());
}

}  // namespace Orvanta::Backend
