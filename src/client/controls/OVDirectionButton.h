#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Two arrow buttons for one thumb, which can slide from one to the other.
class OVDirectionButton final : public View, public HandlesPress, public HandlesDrag {
public:
    Vector2 Direction() const { return _direction; }

private:
    void OnPointerDown(const Pointer& pointer) override { SetDirection(pointer.Position); }
    void OnDrag(const Pointer& pointer) override { SetDirection(pointer.Position); }
    void OnPointerUp(const Pointer& /*pointer*/) override { Turn({}); }
    void OnDisabled() override { Turn({}); }
    void SetDirection(Vector2 touched);
    void Turn(Vector2 direction);

    Widget _leftTouchArea, _rightTouchArea;
    Widget _pressedLeft, _pressedRight;  // active while the arrow is pressed
    BIND(_leftTouchArea, _rightTouchArea, _pressedLeft, _pressedRight)

    Vector2 _direction;
};

}  // namespace Orvanta
