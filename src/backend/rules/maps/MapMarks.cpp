#include "rules/maps/MapMarks.h"

#include <algorithm>

#include "core/Text.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

auto& ListOf(Commons::UserState& state, MapMark mark) {
    if (mark == MapMark::Favorite) return *state.mutable_favoritemaps();
    return mark == MapMark::Like ? *state.mutable_likedmaps() : *state.mutable_dislikedmaps();
}

}  // namespace

void SetMark(Account& account, MapMark mark, const std::string& docId, bool isSet) {
    if (isSet && mark != MapMark::Favorite)
        SetMark(account, mark == MapMark::Like ? MapMark::Dislike : MapMark::Like, docId, false);
    auto& marked = ListOf(account.State, mark);
    marked.erase(std::remove(marked.begin(), marked.end(), docId), marked.end());
    if (isSet) marked.Add()->assign(docId);

    Database& store = account.Store;
    const int64_t changes = store.Changes();
    store.Run(isSet ? "INSERT OR IGNORE INTO mark (map, kind, owner) VALUES (?, ?, ?)"
                    : "DELETE FROM mark WHERE map = ? AND kind = ? AND owner = ?",
        docId, EnumName(mark), account.Id());
    if (store.Changes() == changes) return;
    store.Run(Format("INSERT INTO tally (map, {0}s) VALUES (?, 1) ON CONFLICT DO UPDATE SET {0}s = {0}s + ?",
                  Lower(EnumName(mark))),
        docId, isSet ? 1 : -1);
}

void ForgetMarks(Account& account) {
    for (const MapMark mark : {MapMark::Favorite, MapMark::Like, MapMark::Dislike})
        for (const auto marked = ListOf(account.State, mark); const std::string& docId : marked)
            SetMark(account, mark, docId, false);
}

void AddMarks(const Account& account, Commons::MapEntry& map) {
    const auto marks =
        account.Store.Run("SELECT likes, dislikes, favorites FROM tally WHERE map = ?", map.docid());
    map.set_likes(uint32_t(marks.Int(0)));
    map.set_dislikes(uint32_t(marks.Int(1)));
    map.set_favorites(uint32_t(marks.Int(2)));
}

}  // namespace Orvanta::Backend
