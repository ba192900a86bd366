/*
 * Turns rows of the game's tables into MapEntry messages, finds maps among them and the players'
 * maps, and keeps the counts and records of runs. Runs are stored under a board name instead of
 * the document id. Everything here that reads or writes `attempts` or `record` must get that name
 * from BoardOf, or AddLeaderboard wouldn't find what StoreRecord and the counting functions have
 * stored.
 */
#include "rules/maps/Maps.h"

#include <google/protobuf/util/time_util.h>

#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/ThemeData.h"
#include "rules/maps/MapMarks.h"
#include "rules/maps/UserMaps.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

using google::protobuf::util::TimeUtil;

// Returns the number of days since 1970.
auto DayOf(Moment now) {
    // Rounds down to whole days, so 36 hours after the start of 1970 gives 1. PuzzleOfTheDay and
    // BoardOf both use this number, so the puzzle and its leaderboard change at the same moment.
    return std::chrono::floor<std::chrono::days>(now).time_since_epoch().count();
}

// Returns the name of the map's leaderboard. A daily puzzle has a new one each day.
std::string BoardOf(const Commons::MapEntry& map, Moment now) {
    const bool isPuzzle = DataManager::DailyPuzzles.Find(map.docid());
    // On day 20000, a puzzle with the id "p7" has the board "p7 20000". When the same puzzle comes
    // again, it starts with an empty leaderboard.
    return isPuzzle ? Format("{0} {1}", map.docid(), DayOf(now)) : map.docid();
}

// The tag comes from `account`, as `record` doesn't store it, so old records show the player's
// present tag. ReadRecord relies on the order of the columns, which must be the same in both
// statements.
constexpr std::string_view ownRecord = R"(
    SELECT owner, tag, score, coins, hero, skin, date FROM record JOIN account ON id = owner
    WHERE board = ? AND owner = ?)";
// Ascending, because the score is a time and the lowest is the best.
constexpr std::string_view bestRecords = R"(
    SELECT owner, tag, score, coins, hero, skin, date FROM record JOIN account ON id = owner
    WHERE board = ? ORDER BY score LIMIT 10)";

// Returns the first of the game's own maps that fulfils the condition.
template <class Condition>
std::optional<Commons::MapEntry> FindOfficial(Moment now, const Condition& condition) {
    // Builds all these entries anew for each search. The order matters if several maps fulfil the
    // condition: the first one wins.
    std::vector<Commons::MapEntry> maps = Stages();
    std::ranges::move(OfficialRaceMaps(), std::back_inserter(maps));
    for (const auto& [id, row] : DataManager::ChallengeMaps) maps.push_back(MapEntryOf(row));
    // Adds only today's puzzle, so that the puzzles of other days can't be found by way of this
    // table.
    maps.push_back(PuzzleOfTheDay(now));
    const auto found = std::ranges::find_if(maps, condition);
    if (found == maps.end()) return std::nullopt;
    return *found;
}

// Reads a row that the statement `ownRecord` or `bestRecords` has returned.
Commons::LeaderboardEntry ReadRecord(const Database::Rows& row) {
    // These are column positions, in the order in which the two statements select them.
    enum { Owner, Tag, Score, Coins, Hero, Skin, Date };
    Commons::LeaderboardEntry entry;
    entry.set_userid(row.Text(Owner));
    entry.set_nickname(row.Text(Tag));  // clients expect the runner tag in this field
    entry.set_score(float(row.Real(Score)));
    entry.set_supercoin(int(row.Int(Coins)));
    entry.set_heroid(row.Text(Hero));
    entry.set_skinid(row.Text(Skin));
    entry.mutable_entrydate()->set_seconds(row.Int(Date));
    return entry;
}

}  // namespace

Commons::MapEntry MapEntryOf(const SoloMapData& row) {
    Commons::MapEntry map;
    const std::string creator(OfficialCreatorId);  // both the id and the tag
    map.set_creatorid(creator);
    map.set_creatortag(creator);
    map.set_mapname(row.MapName);
    map.set_mapmode("TimeAttack");
    map.set_docid(row.DocId);
    map.set_difficulty(std::string(EnumName(row.Difficulty)));
    // An empty tag is left out, as it would otherwise be sent as a list with one empty string.
    if (!row.Tag.empty()) map.add_tags(row.Tag);
    map.set_timelimit(row.TimeLimit);
    map.set_maxstars(uint32_t(row.SuperCoins));  // in this message, "stars" are super coins
    map.mutable_publishdata();  // adds an empty message; without it, clients assume that there are no records
    return map;
}

Commons::MapEntry MapEntryOf(
    const std::string& creatorId, const std::string& creatorTag, const std::string& name, ModeType mode) {
    Commons::MapEntry map;
    map.set_creatorid(creatorId);
    map.set_creatortag(creatorTag);
    map.set_mapname(name);
    map.set_mapmode(std::string(EnumName(mode)));
    // "u1" and "Hill" give "u1-Hill". FindMap and the clean-up in MapsOnDisk.cpp build ids in the
    // same form, so a change here must be made there too.
    map.set_docid(Format("{0}-{1}", creatorId, name));
    // For other modes, the limit stays at 0, the default of the message.
    if (mode == ModeType::TimeAttack) map.set_timelimit(float(DataManager::SupplyConsts->TimeAttackSeconds));
    return map;
}

std::vector<Commons::MapEntry> Stages() {
    std::vector<Commons::MapEntry> maps;
    for (const auto& [id, row] : DataManager::Stages) maps.push_back(MapEntryOf(row));
    return maps;
}

std::vector<Commons::MapEntry> OfficialRaceMaps() {
    const std::string& dateInTable = DataManager::SupplyConsts->OfficialMapsPublished;
    google::protobuf::Timestamp publishedDate;  // without it, the map browser shows a map as a draft
    // Parsed at each call, so a malformed date makes every search by FindMap fail, even one for a
    // player's map.
    if (!TimeUtil::FromString(dateInTable, &publishedDate))
        // In the table, OfficialMapsPublished is called own_maps_published.
        throw std::runtime_error("SupplyConsts: own_maps_published must be a time like 2030-01-31T12:00:00Z");
    std::vector<Commons::MapEntry> maps;
    for (const auto& [id, row] : DataManager::Maps) {
        const std::string& creatorTag = row.MapCreatorId;  // "Orvanta" is both the id and the tag
        Commons::MapEntry map = MapEntryOf(row.MapCreatorId, creatorTag, row.MapName, row.ModeType);
        map.set_difficulty(std::string(EnumName(row.Difficulty)));
        *map.mutable_publishdata()->mutable_publisheddate() = publishedDate;
        maps.push_back(std::move(map));
    }
    return maps;
}

Commons::MapEntry PuzzleOfTheDay(Moment now) {
    const auto& puzzles = *DataManager::DailyPuzzles;
    if (puzzles.Empty()) throw std::runtime_error("DailyPuzzles is empty");
    // The puzzles take turns in the order of the table: with 10 of them, day 20003 has the one at
    // index 3. Adding or removing a row changes which puzzle today's is.
    const auto row = puzzles.begin() + DayOf(now) % int(puzzles.Size());
    return MapEntryOf(row->second);
}

std::optional<Commons::MapEntry> FindMap(const Account& account, std::string_view docId) {
    const auto hasDocId = [docId](const Commons::MapEntry& map) { return map.docid() == docId; };
    const auto official = FindOfficial(account.Now, hasDocId);
    // The game's own maps come first, so a player's map with the same id would never be returned.
    return official ? official : FindUserMap(account, docId);
}
std::optional<Commons::MapEntry> FindMap(
    const Account& account, std::string_view creatorId, std::string_view mapName) {
    // The game's own maps are compared by both fields, because those made from SoloMapData take
    // their id from the table, not from creator and name.
    const auto hasCreatorAndName = [=](const Commons::MapEntry& map) {
        return map.creatorid() == creatorId && map.mapname() == mapName;
    };
    const auto official = FindOfficial(account.Now, hasCreatorAndName);
    return official ? official : FindUserMap(account, Format("{0}-{1}", creatorId, mapName));
}

void AddCounts(const Account& account, Commons::MapEntry& map) {
    // Attempts belong to the board, but marks to the document id. So a daily puzzle starts each
    // day with new attempts but keeps its likes.
    const auto attempts =
        account.Store.Run("SELECT begun, finished FROM attempts WHERE board = ?", BoardOf(map, account.Now));
    map.set_challenges(uint32_t(attempts.Int(0)));
    map.set_finishes(uint32_t(attempts.Int(1)));
    AddMarkCounts(account, map);
}
void AddLeaderboard(const Account& account, Commons::MapEntry& map) {
    AddCounts(account, map);
    const std::string board = BoardOf(map, account.Now);
    // Read separately, because the player may not be among the best ten. Without a record,
    // `myentry` stays unset.
    const auto playersRecord = account.Store.Run(ownRecord, board, account.Id());
    if (playersRecord) *map.mutable_myentry() = ReadRecord(playersRecord);
    // Appends to the entry, so calling this twice for the same entry would list each record twice.
    for (auto record = account.Store.Run(bestRecords, board); record; record.Next())
        *map.add_leaderboard() = ReadRecord(record);
}

// How much to add to each count, not the totals.
struct RunCounts {
    int Begun = 0, Finished = 0;
};

static void AddToCounts(const Account& account, const Commons::MapEntry& map, const RunCounts& runs) {
    // The first run on a board inserts the numbers as they are. Later ones are added through
    // `excluded`, which holds the row that couldn't be inserted: 3 begun and 1 finished become 4
    // and 1 when another run begins.
    const std::string board = BoardOf(map, account.Now);
    account.Store.Run(
        R"(INSERT INTO attempts VALUES (?, ?, ?)
           ON CONFLICT DO UPDATE SET
           begun = begun + excluded.begun, finished = finished + excluded.finished)",
        board, runs.Begun, runs.Finished);
    account.Store.Run("UPDATE tally SET challenges = challenges + ?, finishes = finishes + ? WHERE map = ?",
        runs.Begun, runs.Finished, board);
}

void CountBegunRun(const Account& account, const Commons::MapEntry& map) {
    // `Finished` stays 0 here, as `Begun` does in CountFinishedRun. A run therefore needs both
    // calls, one at its start and one at its end.
    AddToCounts(account, map, {.Begun = 1});
}
void CountFinishedRun(const Account& account, const Commons::MapEntry& map) {
    AddToCounts(account, map, {.Finished = 1});
}

int StoreRecord(
    const Account& account, const Commons::MapEntry& map, const Frontend::PostSingleModeRecordRequest& run) {
    Database& store = account.Store;
    const std::string board = BoardOf(map, account.Now);
    const double score = run.score();
    // The client reports the coins, so they are limited to what the map has. For the game's race
    // maps, `maxstars` isn't set and the result is 0.
    const int coins = std::clamp(run.supercoin(), 0, int(map.maxstars()));
    // Must be read before the insert below, which may raise the stored number and would make the
    // gain 0.
    const auto previousRecord =
        store.Run("SELECT coins FROM record WHERE board = ? AND owner = ?", board, account.Id());
    const int previousCoins = int(previousRecord.Int(0));

    // Coins and time are updated separately. If the record is 40 seconds with 2 coins, a run of 35
    // seconds with 1 coin makes it 35 seconds with 2 coins. Runner, skin and date belong to the
    // best time, so they change only with it. After a first run, the second statement changes
    // nothing, because the score is already equal.
    store.Run(R"(INSERT INTO record VALUES (?, ?, ?, ?, ?, ?, ?)
                 ON CONFLICT DO UPDATE SET coins = max(coins, excluded.coins))",
        board, account.Id(), score, coins, run.heroid(), run.skinid(), account.Now);
    // The score is the time of the run, so a lower one is better.
    store.Run(R"(UPDATE record SET score = ?, hero = ?, skin = ?, date = ?
                 WHERE board = ? AND owner = ? AND score > ?)",
        score, run.heroid(), run.skinid(), account.Now, board, account.Id(), score);
    // With 2 coins before, a run with 3 returns 1, and a run with 1 returns 0 instead of a
    // negative number.
    return std::max(coins - previousCoins, 0);
}

}  // namespace Orvanta::Backend
