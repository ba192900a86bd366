#pragma once

#include <cstdint>

namespace Orvanta {

// Counts the ticks of a session: 60 per second of real time, whatever the time scale is. With a driven clock
// (see Clock::Drive), as in tests and headless matches, it is one tick per frame. These rates hold for a
// `Speed` of 1.
class SessionClock {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr int MaxTicksPerFrame = 6;

    int Tick() const { return _overriddenTick ? _overriddenTick : _tick; }
    void Advance() { ++_tick; }
    void JumpTo(int tick) { _tick = tick; }

    // Returns how many ticks this frame must run. If a frame took very long, the ticks beyond
    // MaxTicksPerFrame are skipped.
    int TicksDueThisFrame();
    // The speed of this clock relative to real time. Clients change it a little, so that their inputs reach
    // the authority just in time.
    double Speed = 1;

    // How far this frame is between the previous tick (0) and the current one (1).
    float Fraction() const { return _fraction; }

    // Makes Tick() return the given tick until this object is destroyed.
    class ScopedTick {
    public:
        ScopedTick(SessionClock& clock, int tick) : _clock(clock), _previousOverride(clock._overriddenTick) {
            clock._overriddenTick = tick;
        }
        ~ScopedTick() { _clock._overriddenTick = _previousOverride; }
        ScopedTick(const ScopedTick&) = delete;
        ScopedTick& operator=(const ScopedTick&) = delete;

    private:
        SessionClock& _clock;
        int _previousOverride;
    };

private:
    int _tick = 0;
    int _overriddenTick = 0;  // what Tick() returns instead of _tick; 0 if it isn't overridden
    double _dueTicks = 0;     // the fraction of a tick that is left for the next frame
    float _fraction = 1;
};

}  // namespace Orvanta
