#pragma once

#include <cstdint>

namespace Orvanta {

// Counts the ticks of a session: 60 a second of real time, whatever the time scale is. On a driven clock,
// every frame is one tick.
class SessionClock {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr int MostTicksAFrame = 6;

    int Tick() const { return _readAs ? _readAs : _tick; }
    void Advance() { ++_tick; }
    void JumpTo(int tick) { _tick = tick; }

    // Returns how many ticks this frame must run, at most 6. After a longer stall the others are skipped.
    int OwedThisFrame();
    // Clients change this factor a little to keep their lead over the authority.
    double Speed = 1;

    // How far this frame is between the previous tick (0) and the current one (1).
    float Alpha() const { return _alpha; }

    // Makes Tick() return another tick until this object is destroyed.
    class ReadAs {
    public:
        ReadAs(SessionClock& clock, int tick) : _clock(clock), _outer(clock._readAs) { clock._readAs = tick; }
        ~ReadAs() { _clock._readAs = _outer; }
        ReadAs(const ReadAs&) = delete;
        ReadAs& operator=(const ReadAs&) = delete;

    private:
        SessionClock& _clock;
        int _outer;
    };

private:
    int _tick = 0;
    int _readAs = 0;
    double _owed = 0;
    float _alpha = 1;
};

}  // namespace Orvanta
