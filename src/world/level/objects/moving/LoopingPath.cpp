/*
 * Gives each stop a cumulative time, then finds a position by wrapping the time into the loop and
 * interpolating between neighboring stops.
 */
#include "level/objects/moving/LoopingPath.h"

#include <algorithm>
#include <cmath>

namespace Orvanta {

void LoopingPath::AddStop(Vector3 position, float secondsFromLast) {
    if (secondsFromLast > 0) _stops.push_back({position, LastStopTime() + secondsFromLast});
}

Vector3 LoopingPath::PositionAt(float time) const {
    const float loopEndTime = LastStopTime();
    const float loopDuration = loopEndTime - _loopStartTime;
    if (time >= loopEndTime && loopDuration > 0)
        time = _loopStartTime + std::fmod(time - _loopStartTime, loopDuration);
    // The next stop is strictly later than `time` and the previous one isn't, so the division
    // below can't be by zero.
    const auto next = std::ranges::upper_bound(_stops, time, {}, &Stop::Time);
    if (next == _stops.end()) return _stops.back().Position;
    if (next == _stops.begin()) return next->Position;
    const auto previous = std::prev(next);
    const float fraction = (time - previous->Time) / (next->Time - previous->Time);
    return Lerp(previous->Position, next->Position, fraction);
}

}  // namespace Orvanta
