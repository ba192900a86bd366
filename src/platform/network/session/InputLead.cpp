#include "network/session/InputLead.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputLead::Report(int input, int lead, SessionClock& clock) {
    if (input <= _lastInput) return;
    // A report covers all inputs since the previous one. Ignore it if some were sent before the jump.
    if (std::exchange(_lastInput, input) <= _jumpedTo) return;
    constexpr int farTooLate = -3;
    if (lead <= farTooLate) {
        _jumpedTo = clock.Tick() + int(Wanted) - lead;
        clock.JumpTo(_jumpedTo);
        clock.Speed = 1;
        _least = Wanted;
        return;
    }
    // Follows the smallest lead of the last second or two, since later inputs will probably be as late.
    _least = std::min(float(lead), _least + 0.05f);
    clock.Speed = 1 + std::clamp((Wanted - _least) * 0.02, -0.2, 0.05);
}

}  // namespace Orvanta
