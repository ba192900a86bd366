#pragma once

#include <vector>

#include "Landscape.h"
#include "SoloRun.h"

namespace Orvanta {

// What a run has to reach on a map: its checkpoints in their order, all keys, all super coins if they are wanted, and the
// goal.
class Targets {
public:
    Targets(const SoloRun& run, bool withCoins);

    void Update(const SoloRun& run);  // after each step: one may be reached
    size_t Count() const { return _targets.size(); }
    float Left(Vector2 place) const;  // about how many cells are still to run

private:
    struct Target {
        Vector2 Place;
        Landscape::Distances Distances;
    };
    Target TargetAt(Grid cell) const;
    void Insert(const Target& target, Vector2 start);

    Landscape _landscape;
    std::vector<Target> _targets;  // in the order of the way
};

}  // namespace Orvanta
