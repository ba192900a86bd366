#include "network/session/InputTiming.h"

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputTiming::AdjustClock(int inputTick, int earliness, SessionClock& clock) {
    if (inputTick <= _lastReportedTick) return;
    // The authority's report covers all inputs since its previous report. Inputs from before the clock's last
    // jump don't show how early inputs arrive now, so a report that may include some is ignored. This also
    // ignores the first report of a session, because _lastReportedTick and _jumpedToTick are 0 until then.
    const bool mayIncludeInputsFromBeforeJump = _lastReportedTick <= _jumpedToTick;
    _lastReportedTick = inputTick;
    if (mayIncludeInputsFromBeforeJump) return;

    constexpr int farTooLate = -3;
    if (earliness <= farTooLate)
        JumpAhead(earliness, clock);
    else
        AdjustSpeed(earliness, clock);
}

void InputTiming::JumpAhead(int earliness, SessionClock& clock) {
    const int missingTicks = int(WantedEarliness) - earliness;
    _jumpedToTick = clock.Tick() + missingTicks;
    clock.JumpTo(_jumpedToTick);
    clock.Speed = 1;
    _smallestEarliness = WantedEarliness;
}

void InputTiming::AdjustSpeed(int earliness, SessionClock& clock) {
    // After a late input, the next may be just as late, so remember the smallest number for a second or two.
    constexpr float recoveryPerReport = 0.05f;
    _smallestEarliness = std::min(float(earliness), _smallestEarliness + recoveryPerReport);
    constexpr double speedChangePerTick = 0.02, maxSlowdown = 0.2, maxSpeedup = 0.05;
    const float missingTicks = WantedEarliness - _smallestEarliness;
    clock.Speed = 1 + std::clamp(missingTicks * speedChangePerTick, -maxSlowdown, maxSpeedup);
}

}  // namespace Orvanta
