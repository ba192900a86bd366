#pragma once

#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// A path through a list of stops, which repeats forever: after the last stop it continues as after an earlier
// one at the same position.
class EndlessWay {
public:
    void Start(Vector3 place) { _stops = {{place, 0}}; }
    void Go(Vector3 to, float seconds);
    void ReturnTo(float time) { _returnsTo = time; }    // the time of the earlier stop
    float Seconds() const { return _stops.back().At; }  // the time of the last stop
    Vector3 At(float time) const;

private:
    struct Stop {
        Vector3 Place;
        float At = 0;  // seconds after the start
    };
    std::vector<Stop> _stops{{}};
    float _returnsTo = 0;
};

}  // namespace Orvanta
