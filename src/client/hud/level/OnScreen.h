#pragma once

#include "core/Vector.h"
#include "view/CameraRig.h"

namespace Orvanta {

// Where a point of the level is on the screen, and how large things are there; 1 is their size at the usual
// camera distance. Cameras move at the end of a frame, so update such positions in a FrameEndedEvent.
struct OnScreen {
    Vector2 Point;
    float Scale = 1;

    explicit OnScreen(Vector3 place);
    bool IsInView(float size) const;  // true if any part of an object with this radius is in view, in points
};

}  // namespace Orvanta
