#pragma once

#include <string>
#include <vector>

#include "SoloRun.h"
#include "WayTo.h"

namespace Orvanta {

// What a run has to reach on a map: its goal, and all super coins before that if they are wanted.
class Targets {
public:
    Targets(const SoloRun& run, bool withCoins);

    void Update(const SoloRun& run);  // after each step: a coin may be found
    size_t Count() const { return _targets.size(); }
    float Left(Vector2 place) const;  // about how many cells are still to run

private:
    struct Target {
        Vector2 Place;
        WayTo Way;
    };
    std::vector<Target> _targets;  // in the order of the way
    int _coins = 0;                // found so far
};

}  // namespace Orvanta
