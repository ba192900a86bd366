#pragma once

#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Makes an area of the screen feel swipes: one for each press, along the axis that the finger went farther on.
class OVTouchSwipeInput final : public Component, public HearsPress, public HearsDrag {
public:
    Vector2 Direction;  // until the finger leaves; zero is none

private:
    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnDisabled() override { Cancel(); }
    void Cancel();

    float _swipeResistance = 10;  // points that are no swipe yet
    TEMPLATE_FIELDS(_swipeResistance)

    Vector2 _initialPos;
    int _finger = 0;  // the last one that came
    bool _dragging = false;
};

}  // namespace Orvanta
