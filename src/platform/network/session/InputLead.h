#pragma once

namespace Orvanta {

class SessionClock;

// Keeps a client's tick just far enough ahead that its inputs arrive in time: a little faster when they come
// late, a little slower when they come early, a jump when they are far too late.
class InputLead {
public:
    // The authority got the input of a tick so many ticks before it was due.
    void Report(int input, int lead, SessionClock& clock);

private:
    static constexpr float Wanted = 2;  // so that one lost packet still makes it

    int _lastInput = 0;
    int _jumpedTo = 0;  // what is told of earlier inputs says nothing about now
    float _least = Wanted;
};

}  // namespace Orvanta
