#pragma once

#include <vector>

#include "screens/Widget.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Makes the items wobble, each a little later than the previous one, by up to `largestAngle` degrees. When
// the routine is stopped, the items are upright again.
namespace DeckItemShaker {
Routine StartShaking(std::vector<Widget> items, float largestAngle);
}

}  // namespace Orvanta
