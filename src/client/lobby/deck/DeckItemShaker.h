#pragma once

#include <vector>

#include "screens/Widget.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Makes the items wobble by up to `largestAngle` degrees, each a quarter of the movement ahead of the
// previous one. When the routine is stopped, the items are upright again.
namespace DeckItemShaker {
Routine StartShaking(std::vector<Widget> items, float largestAngle);
}

}  // namespace Orvanta
