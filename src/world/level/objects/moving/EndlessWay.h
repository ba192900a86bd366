#pragma once

#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// A way that never ends: from stop to stop, and from the last one on as from an earlier one, which is at the same place.
class EndlessWay {
public:
    void Start(Vector3 place) { _stops = {{place, 0}}; }
    void Go(Vector3 to, float seconds);
    void ReturnTo(float time) { _returnsTo = time; }    // of that stop
    float Seconds() const { return _stops.back().At; }  // until the last one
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
