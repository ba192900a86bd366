#include "network/session/InputLead.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputLead::Report(int inputTick, int leadTicks, SessionClock& clock) {
    if (inputTick <= _lastInputTick) return;
    // A report covers all inputs since the previous report. Ignore it if some of these inputs were sent
    // before the clock's last jump.
    const bool includesInputsBeforeJump = _lastInputTick <= _jumpedToTick;
    _lastInputTick = inputTick;
    if (includesInputsBeforeJump) return;

    constexpr int farTooLate = -3;
    if (leadTicks <= farTooLate) {
        _jumpedToTick = clock.Tick() + int(WantedLead) - leadTicks;
        clock.JumpTo(_jumpedToTick);
        clock.Speed = 1;
        _smallestLead = WantedLead;
        return;
    }
    // Remember the smallest lead for a second or two, because another input can be as late as that one.
    constexpr float recoveryPerReport = 0.05f;
    _smallestLead = std::min(float(leadTicks), _smallestLead + recoveryPerReport);
    constexpr double speedChangePerTick = 0.02, maxSlowdown = 0.2, maxSpeedup = 0.05;
    const float missingLead = WantedLead - _smallestLead;
    clock.Speed = 1 + std::clamp(missingLead * speedChangePerTick, -maxSlowdown, maxSpeedup);
}

}  // namespace Orvanta
