#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Calls `show` once a second with the seconds until today's puzzle ends, at least 0. The countdown ends when
// there may be another puzzle: the time is up, or this device's clock has been set back.
//
// If a clock is wrong, the time may be up from the start. So the countdown lasts at least 30 seconds:
// otherwise, callers that request the next puzzle afterwards would do so all the time.
Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show);

}  // namespace Orvanta
