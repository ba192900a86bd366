#pragma once

#include <cstdint>

namespace Orvanta {

// A moment in universal time, in steps of 100 ns since the start of year 1. Good until the end of 9999.
struct DateTime {
    int64_t Ticks = 0;

    static constexpr int64_t TicksPerSecond = 10'000'000;
    friend constexpr auto operator<=>(DateTime, DateTime) = default;
    constexpr DateTime AddSeconds(double seconds) const { return {Ticks + int64_t(seconds * TicksPerSecond)}; }
    constexpr double SecondsSince(DateTime earlier) const {
        return double(Ticks - earlier.Ticks) / TicksPerSecond;
    }
    constexpr int64_t UnixSeconds() const { return Ticks / TicksPerSecond - 62'135'596'800; }
    DateTime ToLocal() const;  // what the player's wall clock shows at this moment
    static constexpr DateTime FromUnixSeconds(int64_t seconds) {
        return {(seconds + 62'135'596'800) * TicksPerSecond};
    }
};

// The clocks of a peer. They move once per frame, so everything in one frame reads the same time.
//
// By default they follow the machine's. A driven clock moves only by what each frame is told: tests and
// headless runs go as fast as the machine allows, and all clocks, UTC included, agree with the ticks.
class Clock {
public:
    float Scale = 1;  // of Now and Delta; ticks and the unscaled clocks don't follow it
    // Now stands still, and with it all that moves in the world, also the ticks of a session that nobody else can be in.
    bool IsHeld = false;

    double Now() const { return _now; }
    float Delta() const { return _delta; }
    double UnscaledNow() const { return _unscaled; }
    float UnscaledDelta() const { return _unscaledDelta; }
    // Seconds since the game started, also read correctly in the middle of a long frame.
    double SinceStart() const;
    DateTime UtcNow() const;
    int64_t FrameCount() const { return _frame; }

    bool Driven() const { return _driven; }
    void Drive(DateTime start);  // from now on only Advance moves the clocks
    void Advance(double seconds);

private:
    bool _driven = false;
    DateTime _drivenStart;
    double _now = 0, _unscaled = 0;
    float _delta = 0, _unscaledDelta = 0;
    int64_t _frame = 0;
};

Clock& Time();

}  // namespace Orvanta
