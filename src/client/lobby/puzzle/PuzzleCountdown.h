#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Calls `show` once a second with the seconds until today's puzzle ends, at least 0. The countdown ends when
// there may be another puzzle: the time is up, or this device's clock has been set back.
//
// The countdown lasts at least 30 seconds. Otherwise, callers that fetch the next puzzle afterwards would
// call the backend all the time if a clock is wrong.
Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show);

}  // namespace Orvanta
