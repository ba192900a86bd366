/*
 * Turns backend records into leaderboard rows and merges them with the runs of a match into one
 * sorted list.
 */
#include "lobby/records/LeaderboardInfo.h"

#include <algorithm>
#include <utility>

#include "foundations/Numbers.h"

namespace Orvanta {

LeaderboardInfo LeaderboardInfo::Of(const commons::LeaderboardEntry& run) {
    return {.Name = run.nickname(), .Time = run.score(), .HeroId = GetIntValue(run.heroid())};
}

std::vector<LeaderboardInfo> LeaderboardInfo::RankWithRecords(
    const commons::MapEntry& map, const std::vector<LeaderboardInfo>& matchRuns) {
    std::vector<LeaderboardInfo> rows;
    for (const commons::LeaderboardEntry& run : map.leaderboard())
        if (run.score() > 0) rows.push_back(Of(run));
    rows.insert(rows.end(), matchRuns.begin(), matchRuns.end());
    // False sorts before true, so a time of 0 goes last instead of first: 0, 31.5, 30 becomes 30,
    // 31.5, 0.
    std::ranges::stable_sort(
        rows, {}, [](const LeaderboardInfo& run) { return std::pair(!run.HasFinished(), run.Time); });
    return rows;
}

}  // namespace Orvanta
