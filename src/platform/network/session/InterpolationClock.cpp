#include "network/session/InterpolationClock.h"

#include <algorithm>
#include <utility>

namespace Orvanta {

void InterpolationClock::Received(int tick) {
    constexpr int far = 30;  // in ticks: this client was blocked, or has just joined
    if (!_tick || tick - _tick > far) {
        *this = {};
        _newest = tick;
        _tick = tick - 2;
        return;
    }
    const double left = _newest - _tick;
    _newest = tick;
    // Follows the smallest value of about the last 15 seconds, since later states will probably be as late.
    constexpr double forgotten = 1. / (15 * 30);
    _least = std::min(left, _least + (left - _least) * forgotten);
    _speed = 1 + std::clamp((_least - Wanted) * 0.02, -0.05, 0.05);
}

void InterpolationClock::Advance(double ticks) {
    // Without newer states the clock stops, and is that much further behind from then on.
    const double before = std::exchange(_tick, std::min(_tick + ticks * _speed, double(_newest)));
    _least += ticks - (_tick - before);  // relative to the delayed clock, all states arrive that much earlier
}

}  // namespace Orvanta
