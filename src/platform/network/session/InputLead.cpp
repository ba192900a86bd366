#include "network/session/InputLead.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputLead::Report(int input, int lead, SessionClock& clock) {
    if (input <= _lastInput) return;
    // A report speaks of all inputs since the one before.
    if (std::exchange(_lastInput, input) <= _jumpedTo) return;
    constexpr int farTooLate = -3;
    if (lead <= farTooLate) {
        _jumpedTo = clock.Tick() + int(Wanted) - lead;
        clock.JumpTo(_jumpedTo);
        clock.Speed = 1;
        _least = Wanted;
        return;
    }
    // The latest of the last second or two counts, for the next late one will be like it.
    _least = std::min(float(lead), _least + 0.05f);
    clock.Speed = 1 + std::clamp((Wanted - _least) * 0.02, -0.2, 0.05);
}

}  // namespace Orvanta
