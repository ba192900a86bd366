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
// `player` is listed first among them. Unranked players come last.
//
// The backend's list has a limited length. So `player` can be missing from it, although the last player on
// the list has the same rank. The row of `player` then replaces the last row.
std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player);
RankLeaderboardSlotData OwnRow(int64_t myRank, const UserData& player);

}  // namespace Orvanta
