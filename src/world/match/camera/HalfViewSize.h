#pragma once

#include "core/Vector.h"

namespace Orvanta {

// Returns half of the width and height of the area that a player sees around the runner, in cells. It doesn't
// depend on the window, so rules can use it.
Vector2 HalfViewSize();

// Returns true if an object of this size is in view of any runner, or just outside of it. Used for objects
// that act only while they are in view.
bool IsSeenByRunners(Vector3 position, Vector2 size = {1, 1});

}  // namespace Orvanta
