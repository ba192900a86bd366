#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Returns true if a point of the screen lies on the runner who stands at `feet`.
bool IsRunnerAt(Vector3 feet, Vector2 screenPoint);

}  // namespace Orvanta
