#include "network/session/InputLead.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputLead::Report(int input, int lead, SessionClock& clock) {
    if (input <= _lastInput) return;
    // A report covers all inputs since the previous report. Ignore it if some of these inputs were sent
    // before the clock's last jump.
    const bool includesInputsBeforeJump = _lastInput <= _jumpedTo;
    _lastInput = input;
    if (includesInputsBeforeJump) return;

    constexpr int farTooLate = -3;
    if (lead <= farTooLate) {
        _jumpedTo = clock.Tick() + int(WantedLead) - lead;
        clock.JumpTo(_jumpedTo);
        clock.Speed = 1;
        _smallestLead = WantedLead;
        return;
    }
    // Remember the smallest lead for a second or two, because another input can be as late as that one.
    constexpr float recoveryPerReport = 0.05f;
    _smallestLead = std::min(float(lead), _smallestLead + recoveryPerReport);
    constexpr double speedPerTick = 0.02, maxSlowdown = 0.2, maxSpeedup = 0.05;
    clock.Speed = 1 + std::clamp((WantedLead - _smallestLead) * speedPerTick, -maxSlowdown, maxSpeedup);
}

}  // namespace Orvanta
