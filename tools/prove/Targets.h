#pragma once

#include <vector>

#include "Landscape.h"
#include "SoloRun.h"

namespace Orvanta {

// The targets that a run has to reach: the checkpoints in their order, all keys, all super coins if
// `withCoins` is true, and the goal.
class Targets {
public:
    Targets(const SoloRun& run, bool withCoins);

    void Update(const SoloRun& run);  // removes the targets that the runner has reached; call after each step
    size_t Count() const { return _targets.size(); }
    float RemainingDistance(Vector2 position) const;  // returns the approximate remaining distance in cells

private:
    struct Target {
        Vector2 Position;
        Landscape::Distances Distances;
    };
    Target TargetAt(Grid cell) const;
    void Insert(const Target& target, Vector2 start);

    Landscape _landscape;
    std::vector<Target> _targets;  // in the order in which the run has to reach them
};

}  // namespace Orvanta
