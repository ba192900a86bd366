#pragma once

#include "screens/touch/TouchJoystick.h"

namespace Orvanta {

// A joystick that appears where the thumb touches the screen, and disappears when the thumb is lifted.
class TouchAutoHideJoystick : public TouchJoystick {
public:
    const Widget& Base() const { return _base; }

private:
    void OnPointerDown(const Pointer& pointer) override;

    Widget _base;
    BIND(_base)
};

// A joystick that only moves along one axis in each drag: the one on which the drag began.
class TouchAutoHideFourWayStick final : public TouchAutoHideJoystick {
private:
    void OnBeginDrag(const Pointer& pointer) override;
};

}  // namespace Orvanta
