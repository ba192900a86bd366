#include "network/session/InterpolationClock.h"

#include <algorithm>

namespace Orvanta {

void InterpolationClock::OnStateReceived(int tick) {
    constexpr int maxDelay = 30;  // in ticks; with more, this client was blocked
    const bool hasStarted = _tick != 0;
    if (!hasStarted || tick - _tick > maxDelay) {
        *this = {};
        _newestTick = tick;
        _tick = tick - 2;
        return;
    }
    const double ticksLeft = _newestTick - _tick;
    _newestTick = tick;
    // Remember the smallest value for about 15 seconds, because another state can be as late as that one.
    constexpr int statesPerSecond = 30;
    constexpr double recoveryPerState = 1. / (15 * statesPerSecond);
    const double recovered = _smallestTicksLeft + (ticksLeft - _smallestTicksLeft) * recoveryPerState;
    _smallestTicksLeft = std::min(ticksLeft, recovered);
    _speed = 1 + std::clamp((_smallestTicksLeft - WantedTicksLeft) * 0.02, -0.05, 0.05);
}

void InterpolationClock::Advance(double ticks) {
    // If there are no newer states, the clock stops. From then on it stays further behind.
    const double previousTick = _tick;
    _tick = std::min(_tick + ticks * _speed, double(_newestTick));
    // The clock has fallen behind by some ticks, so later states will arrive with that many more ticks left
    // to show.
    _smallestTicksLeft += ticks - (_tick - previousTick);
}

}  // namespace Orvanta
