#pragma once

#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// An endless path through a list of stops. The last stop has the same position as an earlier one, from which
// the path then continues.
class LoopingPath {
public:
    void Start(Vector3 position) { _stops = {{position, 0}}; }
    void AddStop(Vector3 position, float secondsFromLast);  // does nothing if the time isn't positive
    // After the last stop, the path continues from the stop with this time.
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
