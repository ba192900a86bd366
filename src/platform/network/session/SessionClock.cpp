/*
 * Accumulates the time of frames as fractional ticks and hands out the whole ones.
 */
#include "network/session/SessionClock.h"

#include "core/Clock.h"

namespace Orvanta {

int SessionClock::TicksDueThisFrame() {
    constexpr double roundingError = 1e-9;
    const bool isDriven = Time().Driven();
    const double elapsedTicks = isDriven ? 1 : double(Time().UnscaledDelta()) * TicksPerSecond;
    _dueTicks += elapsedTicks * Speed;
    const int wholeTicks = int(_dueTicks + roundingError);
    // This can leave a tiny negative rest, since 0.9999999999 already counts as one tick, hence
    // the clamp below.
    _dueTicks -= wholeTicks;
    _fraction = isDriven ? 1 : float(std::clamp(_dueTicks, 0.0, 1.0));
    return std::min(wholeTicks, MaxTicksPerFrame);
}

}  // namespace Orvanta
