/*
 * Keeps stops in order of time and interpolates between the two around a given time.
 */
#include "level/objects/moving/EndlessWay.h"

#include <algorithm>
#include <cmath>

namespace Orvanta {

void EndlessWay::Go(Vector3 to, float seconds) {
    if (seconds > 0) _stops.push_back({to, Seconds() + seconds});
}

Vector3 EndlessWay::At(float time) const {
    const float whole = Seconds();
    // With a return to 2 and the last stop at 6, time 7 becomes 2 + fmod(5, 4) = 3.
    if (time >= whole && whole > _returnsTo)
        time = _returnsTo + std::fmod(time - _returnsTo, whole - _returnsTo);
    const auto next = std::ranges::upper_bound(_stops, time, {}, &Stop::At);
    if (next == _stops.end()) return _stops.back().Place;
    if (next == _stops.begin()) return next->Place;
    const auto last = std::prev(next);
    return Lerp(last->Place, next->Place, (time - last->At) / (next->At - last->At));
}

}  // namespace Orvanta
