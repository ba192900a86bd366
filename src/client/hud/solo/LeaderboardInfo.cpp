/*
 * Merges a map's stored leaderboard with the player's own run, fastest first.
 */
#include "hud/solo/LeaderboardInfo.h"

#include <algorithm>

#include "foundations/Numbers.h"

namespace Orvanta {

std::vector<LeaderboardInfo> LeaderboardInfo::Rank(const commons::MapEntry& map, LeaderboardInfo own) {
    std::vector<LeaderboardInfo> rows;
    for (const commons::LeaderboardEntry& row : map.leaderboard())
        rows.push_back({.Name = row.nickname(), .Time = row.score(), .HeroId = GetIntValue(row.heroid())});
    own.IsOwn = true;
    rows.push_back(std::move(own));
    // Equal times keep their insertion order: an own run of 30.5 lands behind a stored 30.5.
    std::ranges::stable_sort(rows, {}, &LeaderboardInfo::Time);
    return rows;
}

}  // namespace Orvanta
