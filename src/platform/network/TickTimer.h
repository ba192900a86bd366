#pragma once

#include <compare>
#include <cstdint>

namespace Orvanta {

// A tick to wait for, counted by the running session of the peer. Travels as one word.
//
//     _timer = TickTimer::FromSeconds(3);
//     if (_timer.Expired()) ...
//
// A timer that has expired still counts as running, until it is set to none: _timer = {};
struct TickTimer {
    int32_t Target = 0;  // 0 is not running

    static TickTimer FromSeconds(float seconds);
    static TickTimer FromTicks(int ticks);

    constexpr bool Running() const { return Target != 0; }
    bool Expired() const;
    bool ExpiredOrNotRunning() const { return !Running() || Expired(); }
    float RemainingSeconds() const;  // 0 when it has expired or isn't running

    friend constexpr auto operator<=>(TickTimer, TickTimer) = default;
};

// The number of whole ticks that cover a time.
int TicksIn(float seconds);
// The tick that lies so far ahead, for deadlines that are no timers: 0.05 s from tick 100 is 103.
int AfterSeconds(float seconds);
float SecondsSince(int tick);  // less than 0 if it is still to come; any tick that a host names will do

}  // namespace Orvanta
