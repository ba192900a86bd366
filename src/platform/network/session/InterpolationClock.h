#pragma once

namespace Orvanta {

// The tick at which a client shows objects that it doesn't simulate. It advances evenly and stays a little
// behind the newest state, so that late and lost states hardly ever interrupt a movement.
class InterpolationClock {
public:
    void OnStateReceived(int tick);
    void Advance(double ticks);
    double Tick() const { return _tick; }

private:
    void Restart(int newestTick);
    void AdjustSpeed(double bufferedTicks);

    // How many ticks should be buffered, that is, received but not shown yet, when the next state arrives.
    // The clock runs a little faster if there are more, and slower if there are fewer.
    static constexpr double WantedBufferedTicks = 1;

    double _tick = 0;
    int _newestTick = 0;                                  // of the received states
    double _smallestBufferedTicks = WantedBufferedTicks;  // of about the last 15 seconds
    double _speed = 1;
};

}  // namespace Orvanta
