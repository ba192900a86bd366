#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Calls `show` once a second with the seconds until today's puzzle ends, at least 0. The countdown ends when
// the caller should request the next puzzle: when the time is up, or when this device's clock has been set
// back, since the remaining time can't be trusted then.
//
// If this device's clock is ahead, the time may be up from the start. Even then, the countdown lasts at least
// 30 seconds. Otherwise, callers that request the next puzzle after the countdown would do so all the time.
Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show);

}  // namespace Orvanta
