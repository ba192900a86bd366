#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Returns half of the width and height of the area that a player sees around the runner, in cells. This size
// is the same for all windows, so the game's rules can rely on it.
Vector2 HalfViewSize();

// Returns true if an object of this size is in view of any runner, or just outside of it. Used for objects
// that act only while they are in view.
bool IsSeenByRunners(Vector3 position, Vector2 size = {1, 1});

}  // namespace Orvanta
