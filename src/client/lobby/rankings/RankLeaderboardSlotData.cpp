/*
 * Turns the backend's leaderboard into ranked rows. RankPlayers derives the ranks from the
 * received order, then SortLeaderboardEntries puts the player first within a shared rank and, if
 * the player isn't listed, may insert the row that OwnRow builds from the user data.
 */
#include "lobby/rankings/RankLeaderboardSlotData.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Orvanta {

RankLeaderboardSlotData OwnRow(int64_t myRank, const UserData& player) {
    RankLeaderboardSlotData row;
    row.Rank = player.Ranked ? myRank : RankLeaderboardSlotData::Unranked;
    row.LeaderboardEntry.set_userid(player.UserId);
    row.LeaderboardEntry.set_runnertag(player.RunnerTag);
    row.LeaderboardEntry.set_mmr(player.Mmr);
    row.LeaderboardEntry.set_ranked(player.Ranked);
    row.LeaderboardEntry.set_selectedheroid(std::to_string(player.SelectedHeroId));
    row.LeaderboardEntry.set_selectedskinid(std::to_string(player.SelectedSkinId));
    return row;
}

static bool IsEqualExceptRounding(float rating, float previousRating) {
    // The tolerance grows with the rating: about 0.002 at a rating of 2000.
    const float roundingError = 1e-6f * std::abs(previousRating);
    return std::abs(rating - previousRating) <= roundingError;
}

// Returns the players with their ranks, from 1. The backend's list begins with the highest rating, and
// unranked players come last. Players with equal ratings share a rank, and the ranks after it are skipped
// accordingly: 1, 2, 2, 4.
static std::vector<RankLeaderboardSlotData> RankPlayers(const frontend::GetMmrLeaderboardResponse& board) {
    std::vector<RankLeaderboardSlotData> rows;
    int64_t rank = 0;
    // The lowest float is too far from real ratings to count as equal, so the first ranked player
    // gets rank 1.
    float previousRating = std::numeric_limits<float>::lowest();
    for (const commons::MmrLeaderboardEntry& entry : board.leaderboard()) {
        if (!entry.ranked()) {
            rows.push_back({.Rank = RankLeaderboardSlotData::Unranked, .LeaderboardEntry = entry});
            continue;
        }
        const bool sharesRank = IsEqualExceptRounding(entry.mmr(), previousRating);
        if (!sharesRank) {
            // Counts the rows so far, including those that share a rank: after ranks 1, 2, 2 there
            // are three rows, so the next rank is 4.
            const size_t playersAbove = rows.size();
            rank = int64_t(playersAbove) + 1;
            previousRating = entry.mmr();
        }
        rows.push_back({.Rank = rank, .LeaderboardEntry = entry});
    }
    return rows;
}

std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player) {
    std::vector<RankLeaderboardSlotData> rows = RankPlayers(board);
    const auto isOwn = [&player](const RankLeaderboardSlotData& row) {
        return row.LeaderboardEntry.userid() == player.UserId;
    };
    // Among players of the same rank, `player` comes first.
    const auto sortKey = [&isOwn](const RankLeaderboardSlotData& row) {
        // Unranked is -1 and would sort ahead of rank 1 without this flag, which comes first in
        // the key.
        const bool isUnranked = row.Rank < 0;
        return std::tuple(isUnranked, row.Rank, !isOwn(row), row.LeaderboardEntry.runnertag());
    };
    std::ranges::stable_sort(rows, {}, sortKey);

    const RankLeaderboardSlotData ownRow = OwnRow(board.myrank(), player);
    const bool isMissing = std::ranges::none_of(rows, isOwn);
    const bool sharesLastRank = !rows.empty() && rows.back().Rank == ownRow.Rank;
    if (isMissing && sharesLastRank) {
        // The list keeps its length. With ranks 1, 2, 2 and a missing player of rank 2, the third
        // row is replaced, and the second sort moves the player up to the second row.
        rows.back() = ownRow;
        std::ranges::stable_sort(rows, {}, sortKey);
    }
    return rows;
}

}  // namespace Orvanta
