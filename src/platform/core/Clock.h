#pragma once

#include <cstdint>

namespace Orvanta {

// A point in time, in steps of 100 ns since the start of the year 1. It is in UTC, unless it comes from
// ToLocal.
struct DateTime {
    int64_t Ticks = 0;

    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t SecondsToUnixEpoch = 62'135'596'800;  // 1970-01-01
    friend constexpr auto operator<=>(DateTime, DateTime) = default;
    constexpr DateTime AddSeconds(double seconds) const {
        return {Ticks + int64_t(seconds * TicksPerSecond)};
    }
    constexpr double SecondsSince(DateTime earlier) const {
        return double(Ticks - earlier.Ticks) / TicksPerSecond;
    }
    constexpr int64_t UnixSeconds() const { return Ticks / TicksPerSecond - SecondsToUnixEpoch; }
    DateTime ToLocal() const;  // converts UTC to the time zone of this device
    static constexpr DateTime FromUnixSeconds(int64_t seconds) {
        return {(seconds + SecondsToUnixEpoch) * TicksPerSecond};
    }
};

// The clocks of a game instance. They advance once per frame, so that all code in a frame reads the same
// time. SinceStart and UtcNow are exceptions: they read the system's clocks.
//
// If the clock is driven, SinceStart and UtcNow also advance only by the seconds that are passed to Advance.
// Tests and headless matches use a driven clock to run as fast as the processor allows, with all clocks in
// step with the ticks.
class Clock {
public:
    float Scale = 1;  // the speed of Now and Delta; ticks and the other clocks ignore it
    // While this is true, the game is paused: Now stands still, and in a single-player session the ticks stop
    // too.
    bool IsPaused = false;

    double Now() const { return _now; }
    float Delta() const { return _delta; }
    double UnscaledNow() const { return _unscaled; }
    float UnscaledDelta() const { return _unscaledDelta; }
    // Seconds since the process started, up to date even in the middle of a long frame.
    double SinceStart() const;
    DateTime UtcNow() const;
    // Seconds from UtcNow() to this time; negative for a time in the past.
    double SecondsUntil(DateTime time) const { return time.SecondsSince(UtcNow()); }
    int64_t FrameCount() const { return _frame; }

    bool Driven() const { return _driven; }
    void Drive(DateTime utcNow);  // from now on, only Advance moves the clocks
    void Advance(double seconds);

private:
    bool _driven = false;
    DateTime _utcAtZero;  // of a driven clock, when _unscaled was 0
    double _now = 0, _unscaled = 0;
    float _delta = 0, _unscaledDelta = 0;
    int64_t _frame = 0;
};

Clock& Time();

}  // namespace Orvanta
