#pragma once

#include <vector>

#include "screens/Widget.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Makes the items wobble, each a little later than the previous one. When the routine is stopped, they are
// upright again. `width` is the largest angle, in degrees.
namespace DeckItemShaker {
Routine StartShaking(std::vector<Widget> items, float largestAngle);
}

}  // namespace Orvanta
