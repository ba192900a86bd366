#include "network/session/InterpolationClock.h"

#include <algorithm>
#include <utility>

namespace Orvanta {

void InterpolationClock::Received(int tick) {
    constexpr int far = 30;  // this peer stood still, or has only just come
    if (!_tick || tick - _tick > far) {
        *this = {};
        _newest = tick;
        _tick = tick - 2;
        return;
    }
    const double left = _newest - _tick;
    _newest = tick;
    // The latest state of the last quarter of a minute counts, for the next late one will be like it.
    constexpr double forgotten = 1. / (15 * 30);
    _least = std::min(left, _least + (left - _least) * forgotten);
    _speed = 1 + std::clamp((_least - Wanted) * 0.02, -0.05, 0.05);
}

void InterpolationClock::Advance(double ticks) {
    // Where it runs out of states it waits, and is so much later from then on.
    const double before = std::exchange(_tick, std::min(_tick + ticks * _speed, double(_newest)));
    _least += ticks - (_tick - before);  // as much earlier would all states have come
}

}  // namespace Orvanta
