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
    // Few ticks are buffered when a state arrives late. Others may be just as late, so a small number counts
    // at once, and loses its influence only slowly, within about 15 seconds.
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
    // For each tick that this clock falls behind the authority, one more tick will be buffered.
    const double ticksFallenBehind = ticks - (_tick - previousTick);  // negative if the clock catches up
    _smallestBufferedTicks += ticksFallenBehind;
}

}  // namespace Orvanta
