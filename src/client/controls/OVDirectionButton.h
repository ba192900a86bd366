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
    void OnPointerUp(const Pointer& /*pointer*/) override { Release(); }
    void OnDisabled() override { Release(); }
    void SetDirection(Vector2 touchedPoint);
    void Release() { Turn(Vector2()); }
    void Turn(Vector2 direction);

    Widget _leftTouchArea, _rightTouchArea;
    Widget _pressedLeft, _pressedRight;  // active while the arrow is pressed
    BIND(_leftTouchArea, _rightTouchArea, _pressedLeft, _pressedRight)

    Vector2 _direction;  // zero while no arrow is pressed
};

}  // namespace Orvanta
