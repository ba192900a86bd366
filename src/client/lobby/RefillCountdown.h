#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Calls `show` once a second with the seconds until the account gets something by itself, such as a life or
// the next day's reward. When the time is over, fetches the account from the backend, at most once a minute.
Routine CountDownToRefill(std::function<double()> secondsLeft, std::function<void(double seconds)> show);

}  // namespace Orvanta
