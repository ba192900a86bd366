#pragma once

#include <vector>

#include "account/UserData.h"
#include "definition/leaderboard.pb.h"

namespace Orvanta {

// A player on the board.
struct RankLeaderboardSlotData {
    static constexpr int64_t Unranked = -1;

    int64_t Rank = Unranked;
    commons::MmrLeaderboardEntry LeaderboardEntry;
};

// The board as it is shown: equal ratings share a place, and those without one come last. The player is always
// among those of the same rating, even if the backend's list has ended before them.
std::vector<RankLeaderboardSlotData> SortLeaderboardEntries(
    const frontend::GetMmrLeaderboardResponse& board, const UserData& player);
RankLeaderboardSlotData OwnRow(int64_t myRank, const UserData& player);

}  // namespace Orvanta
