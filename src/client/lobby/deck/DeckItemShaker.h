#pragma once

#include <vector>

#include "screens/Widget.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Things wobble, each a little later than the one before it, until the routine is stopped. Then they stand straight. The width
// is in degrees.
namespace DeckItemShaker {
Routine StartShaking(std::vector<Widget> items, float width);
}

}  // namespace Orvanta
