#include "rules/Standings.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <utility>

#include "core/EnumNames.h"
#include "rules/maps/SoloCounts.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

using Entry = commons::MmrLeaderboardEntry;

// Returns the player's scores by leaderboard.
std::map<std::string, double> ScoresOf(const commons::UserState& player) {
    const commons::UserData& userData = player.userdata();
    const std::string_view board = userData.ranked() ? Board::Rating : Board::Unrated;
    std::map<std::string, double> scores{{std::string(board), userData.mmr()}};
    for (const MatchType type :
        {MatchType::ChallengeEasy, MatchType::ChallengeNormal, MatchType::ChallengeHard})
        if (const int maps = CountOf(player, type, SoloCounter::HighestScore); maps > 0)
            scores.emplace(EnumName(type), maps);
    return scores;
}

std::string SerializedEntryOf(const commons::UserState& player) {
    Entry entry;
    entry.set_userid(player.userdata().userid());
    entry.set_runnertag(player.userdata().runnertag());
    entry.set_mmr(player.userdata().mmr());
    entry.set_ranked(player.userdata().ranked());
    entry.set_selectedheroid(player.selectedheroid());
    entry.set_selectedskinid(player.selectedskinid());
    return entry.SerializeAsString();
}

std::map<std::string, double> StoredScoresOf(Database& store, std::string_view playerId) {
    std::map<std::string, double> scores;
    for (auto row = store.Run("SELECT board, score FROM standing WHERE owner = ?", playerId); row; row.Next())
        scores.emplace(row.Text(0), row.Real(1));
    return scores;
}

}  // namespace

// Updates the player's scores in two tables. `standing` has a row for each player and leaderboard. Its column
// `card` has the serialised leaderboard entry that clients get. `crowd` has the number of players for each
// whole score of a leaderboard: for example, one row for all scores from 7 to below 8. So RankOf needn't
// count all players with a higher score.
void UpdateStanding(Database& store, const commons::UserState& player) {
    const std::string& id = player.userdata().userid();
    const std::string serializedEntry = SerializedEntryOf(player);
    const std::map<std::string, double> scores = ScoresOf(player);
    if (scores != StoredScoresOf(store, id)) {
        DeleteStanding(store, id);
        for (const auto& [board, score] : scores) {
            store.Run("INSERT INTO standing VALUES (?, ?, ?, ?)", id, board, score, Blob{serializedEntry});
            store.Run("INSERT INTO crowd VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET players = players + 1",
                board, int64_t(std::floor(score)));
        }
    }
    // The leaderboard entry must be updated even if the scores are the same, because it also contains the
    // player's name and runner.
    store.Run("UPDATE standing SET card = ?2 WHERE owner = ?1 AND card != ?2", id, Blob{serializedEntry});
}

void DeleteStanding(Database& store, std::string_view playerId) {
    store.Run(R"(UPDATE crowd SET players = players - 1 FROM standing WHERE owner = ?
                 AND crowd.board = standing.board AND crowd.score = floor(standing.score))",
        playerId);
    store.Run("DELETE FROM standing WHERE owner = ?", playerId);
}

int64_t RankOf(Database& store, std::string_view board, double score) {
    const auto wholeScore = int64_t(std::floor(score));
    const auto aboveWholeScore =
        store.Run("SELECT sum(players) FROM crowd WHERE board = ? AND score > ?", board, wholeScore);
    const auto withSameWholeScore =
        store.Run("SELECT count(*) FROM standing WHERE board = ? AND score > ? AND score < ?", board, score,
            wholeScore + 1);
    return 1 + aboveWholeScore.Int(0) + withSameWholeScore.Int(0);
}

std::vector<Entry> BestRated(Database& store, size_t maxRows) {
    std::vector<Entry> best;
    for (const std::string_view board : {Board::Rating, Board::Unrated})
        for (auto row = store.Run("SELECT card FROM standing WHERE board = ? ORDER BY score DESC LIMIT ?",
                 board, int64_t(maxRows - best.size()));
             row; row.Next())
            best.emplace_back().ParseFromString(row.Text(0));
    return best;
}

std::vector<Entry> LeaderboardEntriesOf(Database& store, const std::vector<std::string>& playerIds) {
    std::vector<Entry> entries;
    for (const std::string& playerId : playerIds) {
        // Each player is on one of these two leaderboards.
        const auto row = store.Run("SELECT card FROM standing WHERE owner = ? AND board IN (?, ?)", playerId,
            Board::Rating, Board::Unrated);
        if (!row) continue;
        const std::string serializedEntry = row.Text(0);
        entries.emplace_back().ParseFromString(serializedEntry);
    }
    std::ranges::stable_sort(
        entries, std::greater(), [](const Entry& entry) { return std::pair(entry.ranked(), entry.mmr()); });
    return entries;
}

}  // namespace Orvanta::Backend
