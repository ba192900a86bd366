#pragma once

#include "core/Vector.h"
#include "view/CameraRig.h"

namespace Orvanta {

// Where the player sees something of the level, and how large: 1 from where the camera usually is. Cameras move at the end
// of a frame, so whoever follows listens to FrameEndedEvent.
struct OnScreen {
    Vector2 Point;
    float Scale = 1;

    explicit OnScreen(Vector3 place);
    bool IsInView(float size) const;  // any part of something that reaches so far, in points
};

}  // namespace Orvanta
