#pragma once

#include "controls/InputDevice.h"
#include "screens/touch/TouchJoystick.h"
#include "simulation/input/OVJoystickEvent.h"

namespace Orvanta {

// A joystick that lies on the button of an ability while the ability can be aimed. A tap uses the ability. To
// aim, the player drags the joystick and then lifts the finger, which uses the ability. While the joystick is
// pressed, the screen also shows a cancel area. If the player lifts the finger there, the ability isn't used.
class OVJoystick final : public TouchJoystick {
    void Initialize() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnDisabled() override;

    void OnPress();
    void OnRelease();
    void PostEvent(OVJoystickEventType type) const;
    bool IsAtCancelArea(Vector2 finger) const;

    Widget _cancelArea;
    BIND_OPTIONAL(_cancelArea)

    OVJoystickType _joystickType = OVJoystickType::Target;
    Control _control;         // the control that is pressed to use the ability
    float _cancelBuffer = 1;  // by how many points the finger must be nearer to _cancelArea than to the start
    TEMPLATE_FIELDS(_joystickType, _control, _cancelBuffer)

    InputDevice _device;  // a virtual device, on which the joystick presses `_control`
    bool _isPressed = false;
    bool _shouldCancel = false;  // lifting the finger now doesn't use the ability
};

}  // namespace Orvanta
