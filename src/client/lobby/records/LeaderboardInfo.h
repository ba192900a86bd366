#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"

namespace Orvanta {

// A run on a map's board.
struct LeaderboardInfo {
    std::string Name;
    float Time = 0;  // seconds
    int HeroId = 0;
    bool IsOwn = false;  // the player's run that has just ended

    bool HasFinished() const { return Time > 0; }
    static LeaderboardInfo Of(const commons::LeaderboardEntry& run);
    // Returns the map's records and the runs of the match that has just ended, the fastest first. Of equal
    // ones, the newest comes last. Runs that didn't reach the goal are behind all others.
    static std::vector<LeaderboardInfo> Rank(
        const commons::MapEntry& map, const std::vector<LeaderboardInfo>& runs);
};

}  // namespace Orvanta
