#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"

namespace Orvanta {

// A run in a map's leaderboard.
struct LeaderboardInfo {
    std::string Name;
    float Time = 0;  // seconds
    int HeroId = 0;
    // Whether this is the player's own run. After a match, this is only true for the run that has just ended,
    // not for the player's earlier records.
    bool IsOwn = false;

    bool HasFinished() const { return Time > 0; }
    static LeaderboardInfo Of(const commons::LeaderboardEntry& run);
    // Returns the map's records and the runs of the match that has just ended, the fastest first. If times
    // are equal, the records come first. Runs that didn't reach the goal come last.
    static std::vector<LeaderboardInfo> RankWithRecords(
        const commons::MapEntry& map, const std::vector<LeaderboardInfo>& matchRuns);
};

}  // namespace Orvanta
