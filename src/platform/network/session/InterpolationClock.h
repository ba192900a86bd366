#pragma once

namespace Orvanta {

// The moment at which a client shows what others decide: a little behind the newest state, so that late and lost
// ones are hardly ever missed, and always at an even pace.
class InterpolationClock {
public:
    void Received(int tick);
    void Advance(double ticks);
    double Tick() const { return _tick; }

private:
    static constexpr double Wanted = 1;  // that is left to show when the next state comes

    double _tick = 0;
    int _newest = 0;
    double _least = Wanted;
    double _speed = 1;
};

}  // namespace Orvanta
