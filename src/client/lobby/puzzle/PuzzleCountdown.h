#pragma once

#include <functional>

#include "tasks/Routine.h"

namespace Orvanta {

// Shows each second how long today's puzzle stays, and never less than 0. Over when there may be another one: its time is up, or
// the machine's clock has been set back. As any clock may be wrong, the backend's too, it takes half a minute at least; so
// whoever then asks for the new one doesn't do that all the time.
Routine CountDownToNextPuzzle(std::function<void(double seconds)> show);

}  // namespace Orvanta
