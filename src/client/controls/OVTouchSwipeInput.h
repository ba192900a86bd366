#pragma once

#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Detects swipes on an area of the screen. Each touch is one swipe at most, horizontal or vertical.
class OVTouchSwipeInput final : public Component, public HandlesPress, public HandlesDrag {
public:
    Vector2 Direction;  // of the current swipe until the finger is lifted, else zero

private:
    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnDisabled() override { Cancel(); }
    void Cancel();

    float _swipeResistance = 10;  // points; a shorter movement isn't a swipe
    TEMPLATE_FIELDS(_swipeResistance)

    Vector2 _initialPos;
    int _finger = 0;         // the last finger that touched the area
    bool _dragging = false;  // true until the movement is long enough for a swipe
};

}  // namespace Orvanta
