#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Whether a point of the screen lies on a runner whose feet are there.
bool IsRunnerAt(Vector3 feet, Vector2 screenPoint);

}  // namespace Orvanta
