#include "network/session/SessionClock.h"

#include "core/Clock.h"

namespace Orvanta {

int SessionClock::OwedThisFrame() {
    const bool driven = Time().Driven();
    _owed += (driven ? 1 : double(Time().UnscaledDelta()) * TicksPerSecond) * Speed;
    const int whole = int(_owed + 1e-9);
    _owed -= whole;
    _alpha = driven ? 1 : float(std::clamp(_owed, 0.0, 1.0));
    return std::min(whole, MostTicksAFrame);
}

}  // namespace Orvanta
