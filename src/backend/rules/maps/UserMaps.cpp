#include "rules/maps/UserMaps.h"

#include <algorithm>

#include "core/FilesByName.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "rules/Names.h"
#include "rules/maps/MapMarks.h"
#include "rules/maps/Maps.h"
#include "rules/maps/MapsOnDisk.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Reads a row of SelectMaps.
Commons::MapEntry ReadMap(const Database::Rows& row) {
    enum { CreatorId, CreatorTag, Name, Mode, Created, Submitted, Published, Likes, Challenges, Finishes };
    const auto mode = EnumFromName<ModeType>(row.Text(Mode)).value_or(ModeType::Main);
    Commons::MapEntry map = MapEntryOf(row.Text(CreatorId), row.Text(CreatorTag), row.Text(Name), mode);
    Commons::MapPublishData& history = *map.mutable_publishdata();
    history.mutable_createddate()->set_seconds(row.Int(Created));
    if (row.Int(Submitted)) history.mutable_submitteddate()->set_seconds(row.Int(Submitted));
    if (row.Int(Published)) history.mutable_publisheddate()->set_seconds(row.Int(Published));
    map.set_likes(uint32_t(row.Int(Likes)));
    map.set_challenges(uint32_t(row.Int(Challenges)));
    map.set_finishes(uint32_t(row.Int(Finishes)));
    return map;
}

std::vector<Commons::MapEntry> ReadMaps(Database::Rows row) {
    std::vector<Commons::MapEntry> maps;
    for (; row; row.Next()) maps.push_back(ReadMap(row));
    return maps;
}

// Returns a SELECT statement whose rows ReadMap can read. `condition` is the rest of the statement, such as
// WHERE and ORDER BY.
std::string SelectMaps(std::string_view condition) {
    return Format(
        "SELECT creator, tag, map.name, map.mode, created, submitted, map.published, likes, challenges, "
        "finishes "
        "FROM tally JOIN map ON map.id = tally.map JOIN account ON account.id = creator {0}",
        condition);
}

std::string DocIdOf(const Account& account, const std::string& name) {
    return Format("{0}-{1}", account.Id(), name);
}

// Returns whether a map can have this name, which is also the name of its files.
bool CanBeFileName(const std::string& name) {
    constexpr size_t maxLength = 32;  // bytes; must fit into NetworkRoomInfo::MapName
    const auto isSpecial = [](unsigned char c) { return c < ' ' || c == '/' || c == '\\'; };
    return !Trim(name).empty() && name != "." && name != ".." && name.size() <= maxLength && IsUtf8(name) &&
           std::ranges::none_of(name, isSpecial) && !HasHiddenCharacters(name);
}

}  // namespace

std::vector<Commons::MapEntry> OwnMaps(const Account& account) {
    return ReadMaps(account.Store.Run(SelectMaps(R"(
        LEFT JOIN save ON save.map = map.id
        WHERE creator = ? ORDER BY coalesce(save.date, created) DESC, map.name)"),
        account.Id()));
}
std::vector<Commons::MapEntry> PublishedMapsOf(const Account& account, std::string_view creatorId) {
    return ReadMaps(account.Store.Run(
        SelectMaps("WHERE creator = ? AND map.published > 0 ORDER BY created DESC, map.name"), creatorId));
}
std::vector<Commons::MapEntry> PublishedMaps(
    const Account& account, std::optional<ModeType> mode, const MapOrder& order, size_t maxMaps) {
    const std::string sql =
        SelectMaps(Format("WHERE tally.mode {0} ORDER BY tally.{1} {2}, tally.published {2} LIMIT ?1",
            mode ? "= ?2" : "<> ''", EnumName(order.By), order.Descends ? "DESC" : "ASC"));
    if (!mode) return ReadMaps(account.Store.Run(sql, int64_t(maxMaps)));
    return ReadMaps(account.Store.Run(sql, int64_t(maxMaps), EnumName(*mode)));
}
// Finds only maps that the player may see: their own maps, published maps, and the map that their party has
// chosen if a member of the party has built it.
std::optional<Commons::MapEntry> FindUserMap(const Account& account, std::string_view docId) {
    const auto row = account.Store.Run(SelectMaps(R"(
        WHERE tally.map = ?1 AND (creator = ?2 OR map.published > 0 OR EXISTS (
            SELECT 1 FROM member JOIN party ON party.id = member.party
            JOIN member AS builder ON builder.party = party.id
            WHERE member.owner = ?2 AND builder.owner = creator AND party.map = ?1)))"),
        docId, account.Id());
    return row ? std::optional(ReadMap(row)) : std::nullopt;
}

// Copies the map's name, mode and date of publication to the table `tally`. Map lists are filtered and sorted
// by these columns.
static void UpdateMapLists(const Account& account, const std::string& docId) {
    account.Store.Run(R"(
        INSERT INTO tally (map, name, mode, published)
        SELECT id, lower(name), iif(published > 0, mode, ''), published FROM map WHERE id = ?
        ON CONFLICT DO UPDATE SET mode = excluded.mode, published = excluded.published)",
        docId);
}

void SaveUserMap(Account& account, const std::string& name, ModeType mode) {
    if (!CanBeFileName(name))
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "this name isn't allowed for maps");
    const auto otherMaps =
        account.Store.Run("SELECT count(*) FROM map WHERE creator = ? AND name <> ?", account.Id(), name);
    if (otherMaps.Int(0) >= DataManager::SupplyConsts->MapsPerPlayer)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "the player has too many maps already");
    account.Store.Run(R"(INSERT INTO map (id, creator, name, mode, created) VALUES (?, ?, ?, ?, ?)
                         ON CONFLICT DO UPDATE SET mode = excluded.mode)",
        DocIdOf(account, name), account.Id(), name, EnumName(mode), account.Now);
    account.Store.Run("INSERT OR REPLACE INTO save VALUES (?, ?)", DocIdOf(account, name), account.Now);
    // The builder has probably changed the map, so times on its previous version no longer count.
    account.Store.Run("DELETE FROM record WHERE board = (SELECT id FROM map WHERE id = ? AND published = 0)",
        DocIdOf(account, name));
    UpdateMapLists(account, DocIdOf(account, name));
}

void SubmitUserMap(Account& account, const std::string& name) {
    constexpr Moment notPublished{};
    const std::string docId = DocIdOf(account, name);
    const bool publishesAtOnce = DataManager::SupplyConsts->PublishesSubmittedMaps;
    const bool wasChanged =
        account.Store.Change("UPDATE map SET submitted = ?, published = ? WHERE id = ? AND submitted = 0",
            account.Now, publishesAtOnce ? account.Now : notPublished, docId);
    if (!wasChanged)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "there is no such map, or it has been submitted already");
    UpdateMapLists(account, docId);
    if (publishesAtOnce) IndexName(account.Store, NameKind::Map, docId, name);
}

void WithdrawUserMap(Account& account, const std::string& name) {
    const bool isWithdrawn =
        account.Store.Change("UPDATE map SET submitted = 0 WHERE id = ? AND submitted > 0 AND published = 0",
            DocIdOf(account, name));
    if (!isWithdrawn)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "there is no such map that waits for publication");
}

void DeleteUserMap(Account& account, const std::string& name) {
    const std::string docId = DocIdOf(account, name);
    // Removes the player's own marks of this map from the database and from the account's state. The marks of
    // other players are deleted below.
    for (const MapMark mark : {MapMark::Favorite, MapMark::Like, MapMark::Dislike})
        RemoveMark(account, mark, docId);
    // RemoveIndexedName is slow for long names, and clients can send a name of any length. So it is called
    // only for maps that exist, whose names are short.
    if (FindUserMap(account, docId)) RemoveIndexedName(account.Store, NameKind::Map, docId, name);
    for (const char* sql : {
             "DELETE FROM mark WHERE map = ?",        // likes, dislikes and favourites
             "DELETE FROM record WHERE board = ?",    // the leaderboard, which has the id of the map
             "DELETE FROM attempts WHERE board = ?",  // how often the map was played
             "DELETE FROM run WHERE map = ?",         // runs that have begun and not ended yet
             "DELETE FROM tally WHERE map = ?",       // the map's row for map lists
             "DELETE FROM save WHERE map = ?",        // when it was last saved
             "DELETE FROM map WHERE id = ?",
         })
        account.Store.Run(sql, docId);
    DeleteFilesNamed(MapFolderOf(account), name);
}

}  // namespace Orvanta::Backend
