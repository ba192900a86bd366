#pragma once

#include "core/Vector.h"
#include "view/CameraRig.h"

namespace Orvanta {

// The position of a point of the level on the screen, and the scale of objects there, which is 1 at the usual
// distance of the camera. Cameras move at the end of a frame, so views that follow an object update their
// position in a FrameEndedEvent.
struct OnScreen {
    Vector2 Point;
    float Scale = 1;

    explicit OnScreen(Vector3 worldPosition);
    // Returns whether any part of an object with this radius, in screen points, is visible.
    bool IsInView(float radius) const;
};

}  // namespace Orvanta
