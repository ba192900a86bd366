#pragma once

namespace Orvanta {

class SessionClock;

// Adjusts a client's clock, so that its inputs reach the authority just in time: the clock runs faster when
// they are late, slower when they are early, and jumps when they are far too late.
class InputTiming {
public:
    // Called when the authority reports how early this client's inputs have arrived. `inputTick` is the tick
    // of the newest input. `earliness` is the smallest number of ticks by which an input since the last
    // report was early. It is negative if an input was late.
    void AdjustClock(int inputTick, int earliness, SessionClock& clock);

private:
    void JumpAhead(int earliness, SessionClock& clock);
    void AdjustSpeed(int earliness, SessionClock& clock);

    // How many ticks early an input should arrive. With 2 ticks, it is still in time if one packet is lost.
    static constexpr float WantedEarliness = 2;

    int _lastReportedTick = 0;  // of the newest input in the last report
    int _jumpedToTick = 0;      // where the clock's last jump ended; reports of earlier inputs are ignored
    float _smallestEarliness = WantedEarliness;
};

}  // namespace Orvanta
