#include "network/session/InputTiming.h"

#include <utility>

#include "network/session/SessionClock.h"

namespace Orvanta {

void InputTiming::AdjustClock(int inputTick, int earliness, SessionClock& clock) {
    if (inputTick <= _lastReportedTick) return;
    const int previousReportTick = std::exchange(_lastReportedTick, inputTick);
    // The report covers all inputs after `previousReportTick`. If some of them may be from before the clock's
    // last jump, ignore the report, because it doesn't show how early inputs arrive now. The first report of
    // a session is ignored too, because both ticks are still 0.
    const bool mayIncludeInputsFromBeforeJump = previousReportTick <= _jumpedToTick;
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
    // After a late input, the next may be just as late. So _smallestEarliness falls at once, but rises by at
    // most one tick in 20 reports.
    constexpr float recoveryPerReport = 0.05f;
    _smallestEarliness = std::min(float(earliness), _smallestEarliness + recoveryPerReport);
    constexpr double speedChangePerMissingTick = 0.02, maxSlowdown = 0.2, maxSpeedup = 0.05;
    const float missingTicks = WantedEarliness - _smallestEarliness;
    clock.Speed = 1 + std::clamp(missingTicks * speedChangePerMissingTick, -maxSlowdown, maxSpeedup);
}

}  // namespace Orvanta
