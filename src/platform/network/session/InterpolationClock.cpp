#include "network/session/InterpolationClock.h"

#include <algorithm>

namespace Orvanta {

void InterpolationClock::OnStateReceived(int tick) {
    constexpr int maxDelay = 30;  // in ticks; with more, this client was blocked
    const bool hasStarted = _tick != 0;
    if (!hasStarted || tick - _tick > maxDelay) {
        constexpr int initialDelay = 2;  // in ticks
        *this = {};
        _newestTick = tick;
        _tick = tick - initialDelay;
        return;
    }
    const double ticksLeft = _newestTick - _tick;
    _newestTick = tick;
    // Remember the smallest value for about 15 seconds, because another state can be as late as that one.
    // During this time, the remembered value slowly approaches the newer ones.
    constexpr int statesPerSecond = 30, rememberedSeconds = 15;
    constexpr double approachPerState = 1. / (rememberedSeconds * statesPerSecond);
    const double rememberedTicksLeft =
        _smallestTicksLeft + (ticksLeft - _smallestTicksLeft) * approachPerState;
    _smallestTicksLeft = std::min(ticksLeft, rememberedTicksLeft);

    constexpr double speedChangePerTick = 0.02, maxSpeedChange = 0.05;
    const double surplusTicks = _smallestTicksLeft - WantedTicksLeft;
    _speed = 1 + std::clamp(surplusTicks * speedChangePerTick, -maxSpeedChange, maxSpeedChange);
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
