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

std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player) {
    std::vector<RankLeaderboardSlotData> rows;
    int64_t rank = RankLeaderboardSlotData::Unranked;
    float previousRating = std::numeric_limits<float>::lowest();
    for (const commons::MmrLeaderboardEntry& entry : board.leaderboard()) {
        const float roundingError = 1e-6f * std::abs(previousRating);
        if (entry.ranked() && std::abs(entry.mmr() - previousRating) > roundingError) {
            rank = int64_t(rows.size()) + 1;
            previousRating = entry.mmr();
        }
        rows.push_back({entry.ranked() ? rank : RankLeaderboardSlotData::Unranked, entry});
    }
    const auto isOwn = [&player](const RankLeaderboardSlotData& row) {
        return row.LeaderboardEntry.userid() == player.UserId;
    };
    const auto sortKey = [&isOwn](const RankLeaderboardSlotData& row) {
        return std::tuple(row.Rank < 0, row.Rank, !isOwn(row), row.LeaderboardEntry.runnertag());
    };
    std::ranges::stable_sort(rows, {}, sortKey);
    const RankLeaderboardSlotData own = OwnRow(board.myrank(), player);
    if (!rows.empty() && rows.back().Rank == own.Rank && std::ranges::none_of(rows, isOwn)) {
        rows.back() = own;
        std::ranges::stable_sort(rows, {}, sortKey);
    }
    return rows;
}

}  // namespace Orvanta
