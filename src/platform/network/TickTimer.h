#pragma once

#include <compare>
#include <cstdint>

namespace Orvanta {

// A deadline, which is a tick of the game instance's current session. It is replicated as one word.
//
//     _timer = TickTimer::FromSeconds(3);
//     if (_timer.Expired()) ...
//
// A timer that has expired still counts as running until it is reset: _timer = {};
struct TickTimer {
    int32_t Target = 0;  // 0 if the timer isn't running

    static TickTimer FromSeconds(float seconds);
    static TickTimer FromTicks(int ticks);

    constexpr bool Running() const { return Target != 0; }
    bool Expired() const;
    bool ExpiredOrNotRunning() const { return !Running() || Expired(); }
    float RemainingSeconds() const;  // 0 when it has expired or isn't running

    friend constexpr auto operator<=>(TickTimer, TickTimer) = default;
};

// Returns the number of ticks in a time, rounded up.
int TicksIn(float seconds);
// Returns the tick that is this many seconds ahead: in tick 100, AfterSeconds(0.05f) returns 103. Use it for
// deadlines that are stored as a tick and not as a TickTimer.
int AfterSeconds(float seconds);
float SecondsSince(int tick);  // negative for a future tick; safe for any value that a hostile host may send

}  // namespace Orvanta
