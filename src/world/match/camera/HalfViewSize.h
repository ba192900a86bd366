#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Half of what a player sees of the level around the runner. The same with and without a window, so that rules can go
// by it.
Vector2 HalfViewSize();

// Whether any player sees something of this size, or is about to. What acts only in front of runners asks for this.
bool IsSeenByRunners(Vector3 place, Vector2 size = {1, 1});

}  // namespace Orvanta
