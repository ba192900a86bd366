#pragma once

#include <vector>

#include "screens/Widget.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Makes the items wobble by up to `largestAngle` degrees to each side, each slightly ahead of the one
// before it. When the routine is stopped, the items are upright again.
namespace DeckItemShaker {
Routine StartShaking(std::vector<Widget> items, float largestAngle);
}

}  // namespace Orvanta
