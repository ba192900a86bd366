#include "lobby/rankings/RankLeaderboardSlotData.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Orvanta {

RankLeaderboardSlotData OwnRow(int64_t myRank, const UserData& player) {
    RankLeaderboardSlotData row;
    if (player.Ranked) row.Rank = myRank;
    row.LeaderboardEntry.set_userid(player.UserId);
    row.LeaderboardEntry.set_runnertag(player.RunnerTag);
    row.LeaderboardEntry.set_mmr(player.Mmr);
    row.LeaderboardEntry.set_ranked(player.Ranked);
    row.LeaderboardEntry.set_selectedheroid(std::to_string(player.SelectedHeroId));
    row.LeaderboardEntry.set_selectedskinid(std::to_string(player.SelectedSkinId));
    return row;
}

// Takes the players in descending order of their ratings. Players with equal ratings get the same rank.
static std::vector<RankLeaderboardSlotData> RankPlayers(const frontend::GetMmrLeaderboardResponse& board) {
    std::vector<RankLeaderboardSlotData> rows;
    int64_t rank = RankLeaderboardSlotData::Unranked;
    float previousRating = std::numeric_limits<float>::lowest();
    for (const commons::MmrLeaderboardEntry& entry : board.leaderboard()) {
        const float roundingError = 1e-6f * std::abs(previousRating);
        const bool isOtherRating = std::abs(entry.mmr() - previousRating) > roundingError;
        if (entry.ranked() && isOtherRating) {
            rank = int64_t(rows.size()) + 1;
            previousRating = entry.mmr();
        }
        rows.push_back(
            {.Rank = entry.ranked() ? rank : RankLeaderboardSlotData::Unranked, .LeaderboardEntry = entry});
    }
    return rows;
}

std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player) {
    std::vector<RankLeaderboardSlotData> rows = RankPlayers(board);
    const auto isOwn = [&player](const RankLeaderboardSlotData& row) {
        return row.LeaderboardEntry.userid() == player.UserId;
    };
    // Among players of the same rank, this player comes first.
    const auto sortKey = [&isOwn](const RankLeaderboardSlotData& row) {
        const bool isUnranked = row.Rank < 0;
        return std::tuple(isUnranked, row.Rank, !isOwn(row), row.LeaderboardEntry.runnertag());
    };
    std::ranges::stable_sort(rows, {}, sortKey);

    const RankLeaderboardSlotData ownRow = OwnRow(board.myrank(), player);
    const bool isMissing = std::ranges::none_of(rows, isOwn);
    const bool sharesLastRank = !rows.empty() && rows.back().Rank == ownRow.Rank;
    if (isMissing && sharesLastRank) {
        rows.back() = ownRow;
        std::ranges::stable_sort(rows, {}, sortKey);
    }
    return rows;
}

}  // namespace Orvanta
