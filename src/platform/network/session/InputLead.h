#pragma once

namespace Orvanta {

class SessionClock;

// Adjusts a client's clock, so that its inputs reach the authority just in time: the clock runs faster when
// they are late, slower when they are early, and jumps when they are far too late.
class InputLead {
public:
    // Called when the authority reports that the inputs up to tick `input` arrived at least `lead` ticks
    // early.
    void Report(int input, int lead, SessionClock& clock);

private:
    // In ticks. An input is still in time if one packet is lost.
    static constexpr float WantedLead = 2;

    int _lastInput = 0;
    int _jumpedTo = 0;  // the tick of the last jump; reports of earlier inputs are ignored
    float _smallestLead = WantedLead;
};

}  // namespace Orvanta
