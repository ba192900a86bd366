#pragma once

#include <vector>

#include "account/UserData.h"
#include "definition/leaderboard.pb.h"

namespace Orvanta {

// A player's row in the leaderboard.
struct RankLeaderboardSlotData {
    static constexpr int64_t Unranked = -1;

    int64_t Rank = Unranked;
    commons::MmrLeaderboardEntry LeaderboardEntry;
};

// Returns the rows in the order in which they are shown. Players with equal ratings share a rank, and
// unranked players come last. If the player isn't in the backend's list but has the same rank as its last
// row, the player's row replaces the last one.
std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player);
RankLeaderboardSlotData OwnRow(int64_t myRank, const UserData& player);

}  // namespace Orvanta
