#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Counts down to the time when the account gets something by itself, such as a life or the next day's reward.
// Calls `show` once a second with the result of `getSecondsLeft`. When the time is over, fetches the account
// from the backend, at most once a minute.
Routine CountDownThenUpdateAccount(
    std::function<double()> getSecondsLeft, std::function<void(double secondsLeft)> show);

}  // namespace Orvanta
