#pragma once

#include "controls/InputDevice.h"
#include "screens/touch/TouchJoystick.h"
#include "simulation/input/OVJoystickEvent.h"

namespace Orvanta {

// Lies on the button of what can be aimed by hand. A tap is a press of the button; who drags aims, and letting go presses it.
// Letting go at the cross cancels that.
class OVJoystick final : public TouchJoystick {
    void Initialize() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnDisabled() override;

    void OnPress();
    void OnRelease();
    void Tell(OVJoystickEventType type) const;
    bool IsAtCancelArea(Vector2 finger) const;

    Widget _cancelArea;
    BIND_OPTIONAL(_cancelArea)

    OVJoystickType _joystickType = OVJoystickType::Target;
    Control _control;         // what it is the button of
    float _cancelBuffer = 1;  // points that the finger must be nearer to the cross than to where it began
    TEMPLATE_FIELDS(_joystickType, _control, _cancelBuffer)

    InputDevice _device;
    bool _isPressed = false, _shouldCancel = false;
};

}  // namespace Orvanta
