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
    bool IsOwn = false;  // the one that has just ended

    bool HasFinished() const { return Time > 0; }
    static LeaderboardInfo Of(const commons::LeaderboardEntry& run);
    // The fastest first. Of equal ones, the newest comes last.
    // The player may not have reached the goal, when another one of the party was there first.
    static std::vector<LeaderboardInfo> Rank(const commons::MapEntry& map, LeaderboardInfo own);
};

}  // namespace Orvanta
