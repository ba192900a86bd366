#include "network/session/InterpolationClock.h"

#include <algorithm>

namespace Orvanta {

void InterpolationClock::OnStateReceived(int tick) {
    constexpr int maxDelay = 30;  // in ticks; with more, this client has paused
    const bool hasStarted = _tick != 0;
    if (!hasStarted || tick - _tick > maxDelay) return Restart(tick);
    const double bufferedTicks = _newestTick - _tick;
    _newestTick = tick;
    AdjustSpeed(bufferedTicks);
}

void InterpolationClock::Restart(int newestTick) {
    constexpr int initialDelay = 2;  // in ticks
    *this = {};
    _newestTick = newestTick;
    _tick = newestTick - initialDelay;
}

void InterpolationClock::AdjustSpeed(double bufferedTicks) {
    // After a late state, others may be just as late. So _smallestBufferedTicks falls at once, but
    // rises slowly: it takes about 15 seconds to approach the current number.
    constexpr int statesPerSecond = 30, riseSeconds = 15;
    constexpr double risePerState = 1. / (riseSeconds * statesPerSecond);
    const double risenTicks =
        _smallestBufferedTicks + (bufferedTicks - _smallestBufferedTicks) * risePerState;
    _smallestBufferedTicks = std::min(bufferedTicks, risenTicks);

    constexpr double speedChangePerSurplusTick = 0.02, maxSpeedChange = 0.05;
    const double surplusTicks = _smallestBufferedTicks - WantedBufferedTicks;
    _speed = 1 + std::clamp(surplusTicks * speedChangePerSurplusTick, -maxSpeedChange, maxSpeedChange);
}

void InterpolationClock::Advance(double ticks) {
    const double previousTick = _tick;
    // The clock stops at the newest state, and continues when the next one arrives.
    _tick = std::min(_tick + ticks * _speed, double(_newestTick));
    // The authority has advanced by `ticks`. If this clock has advanced less, more ticks are buffered from
    // now on. _smallestBufferedTicks was measured before that, so add the difference.
    const double addedDelay = ticks - (_tick - previousTick);  // negative if the clock has caught up
    _smallestBufferedTicks += addedDelay;
}

}  // namespace Orvanta
