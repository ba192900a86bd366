#pragma once

#include "core/Vector.h"
#include "view/CameraRig.h"

namespace Orvanta {

// Where a point of the level appears on the screen, and how large objects appear there: the scale is 1 at the
// usual distance of the camera. Cameras move at the end of a frame. So a view that follows an object must
// update its position in a FrameEndedEvent.
struct OnScreen {
    Vector2 Point;
    float Scale = 1;

    explicit OnScreen(Vector3 worldPosition);
    // Returns whether an object with this radius, in screen points, is at least partly visible at this point.
    bool IsInView(float radius) const;
};

}  // namespace Orvanta
