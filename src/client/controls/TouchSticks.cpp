/*
 * Moves the joystick to the point of each press, and leaves the four-way stick one enabled axis
 * when a drag begins.
 */
#include "controls/TouchSticks.h"

namespace Orvanta {

REGISTER_COMPONENT(TouchAutoHideJoystick)
REGISTER_COMPONENT(TouchAutoHideFourWayStick)

void TouchAutoHideJoystick::OnPointerDown(const Pointer& pointer) {
    _base.SetScreenPoint(pointer.Position);
    _knob.SetScreenPoint(pointer.Position);
    TouchJoystick::OnPointerDown(pointer);
}

void TouchAutoHideFourWayStick::OnBeginDrag(const Pointer& pointer) {
    const Vector2 movement = pointer.Position - NeutralPosition();
    // Equal movement on both axes, such as (5, 5), selects the vertical one.
    _horizontalAxisEnabled = std::abs(movement.x) > std::abs(movement.y);
    _verticalAxisEnabled = !_horizontalAxisEnabled;
}

}  // namespace Orvanta
