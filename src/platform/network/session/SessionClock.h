#pragma once

#include <cstdint>

namespace Orvanta {

// Counts a session's ticks: 60 a second of real time, whatever the time scale is. On a driven clock every
// frame is one tick.
class SessionClock {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr int MostTicksAFrame = 6;  // even, so that a server's pairs stay together

    int Tick() const { return _readAs ? _readAs : _tick; }
    void Advance() { ++_tick; }
    void JumpTo(int tick) { _tick = tick; }

    // How many ticks this frame runs. After a stall that is not all that are due; the rest is lost.
    int OwedThisFrame();
    // A client keeps its distance to the authority by running a little faster or slower.
    double Speed = 1;

    // How much of the way from the last tick to the present one a frame shows.
    float Alpha() const { return _alpha; }

    // For a scope, game code reads another tick as the present one.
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
