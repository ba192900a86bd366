#pragma once

#include "controls/TouchJoystick.h"

namespace Orvanta {

class TouchAutoHideJoystick final : public TouchJoystick {};

// Each drag goes along one axis: the one that it began with.
class TouchAutoHideFourWayStick final : public TouchJoystick {
private:
    void OnBeginDrag(const Pointer& pointer) override;
};

}  // namespace Orvanta
