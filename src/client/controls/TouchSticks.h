#pragma once

#include "screens/touch/TouchJoystick.h"

namespace Orvanta {

// Comes up where the thumb touches, and goes when it leaves.
class TouchAutoHideJoystick : public TouchJoystick {
public:
    const Widget& Base() const { return _base; }

private:
    void OnPointerDown(const Pointer& pointer) override;

    Widget _base;
    BIND(_base)
};

// Each drag goes along one axis: the one that it began with.
class TouchAutoHideFourWayStick final : public TouchAutoHideJoystick {
private:
    void OnBeginDrag(const Pointer& pointer) override;
};

}  // namespace Orvanta
