#pragma once

#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// A path through a list of stops that repeats forever. The last stop has the same position as an earlier one,
// and the path is repeated from that earlier stop on.
class LoopingPath {
public:
    void Start(Vector3 position) { _stops = {{position, 0}}; }
    void AddStop(Vector3 position, float secondsFromLast);  // does nothing if the time isn't positive
    // Sets the time of the earlier stop from which the path repeats.
    void LoopFrom(float time) { _loopStartTime = time; }
    float LastStopTime() const { return _stops.back().Time; }
    Vector3 PositionAt(float time) const;

private:
    struct Stop {
        Vector3 Position;
        float Time = 0;  // seconds after the start
    };
    std::vector<Stop> _stops{{}};
    float _loopStartTime = 0;
};

}  // namespace Orvanta
