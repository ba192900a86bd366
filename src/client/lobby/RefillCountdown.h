#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Shows each second how long it is until the account gets something by itself: a life, the next day's present. When that has
// come, the account says so.
Routine CountDownToRefill(std::function<double()> secondsLeft, std::function<void(double seconds)> show);

}  // namespace Orvanta
