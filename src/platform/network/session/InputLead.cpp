#include "network/session/InputLead.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputLead::OnReport(int inputTick, int leadTicks, SessionClock& clock) {
    if (inputTick <= _lastReportedTick) return;
    // A report covers all inputs since the previous report. Inputs from before the clock's last jump don't
    // show how early inputs arrive now, so a report that may include some is ignored. This also ignores the
    // first report of a session, because both members are 0 until then.
    const bool mayIncludeInputsFromBeforeJump = _lastReportedTick <= _jumpedToTick;
    _lastReportedTick = inputTick;
    if (mayIncludeInputsFromBeforeJump) return;

    constexpr int farTooLate = -3;
    if (leadTicks <= farTooLate)
        JumpAhead(leadTicks, clock);
    else
        AdjustSpeed(leadTicks, clock);
}

void InputLead::JumpAhead(int leadTicks, SessionClock& clock) {
    const int missingTicks = int(WantedLead) - leadTicks;
    _jumpedToTick = clock.Tick() + missingTicks;
    clock.JumpTo(_jumpedToTick);
    clock.Speed = 1;
    _smallestLead = WantedLead;
}

void InputLead::AdjustSpeed(int leadTicks, SessionClock& clock) {
    // After a late input, the next may be just as late, so remember the smallest lead for a second or two.
    constexpr float recoveryPerReport = 0.05f;
    _smallestLead = std::min(float(leadTicks), _smallestLead + recoveryPerReport);
    constexpr double speedChangePerTick = 0.02, maxSlowdown = 0.2, maxSpeedup = 0.05;
    const float missingLead = WantedLead - _smallestLead;
    clock.Speed = 1 + std::clamp(missingLead * speedChangePerTick, -maxSlowdown, maxSpeedup);
}

}  // namespace Orvanta
