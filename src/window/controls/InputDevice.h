#pragma once

#include <vector>

#include "controls/Control.h"
#include "core/Vector.h"

namespace Orvanta {

// A source of input, which holds controls down: the window's keyboard, a gamepad, a button on the screen or a
// test.
//
//     InputDevice finger;
//     finger.Press("<Gamepad>/buttonSouth");
//     finger.Push("<Gamepad>/leftStick", {-1, 0});
//
// Actions react at the beginning of the next frame. If several devices hold the same control, the strongest
// value counts. The destructor releases all controls.
class InputDevice {
public:
    InputDevice();
    ~InputDevice();
    InputDevice(const InputDevice&) = delete;
    InputDevice& operator=(const InputDevice&) = delete;

    void Press(Control button) { Push(button, {1, 0}); }
    void Release(Control control) { Push(control, {}); }
    void SetPressed(Control button, bool isPressed) { Push(button, {float(isPressed), 0}); }
    void Push(Control stick, Vector2 value);  // moves a stick or position to this value
    void ReleaseAll();

private:
    uint32_t _id;
    std::vector<std::pair<Control, Vector2>> _heldControls;  // the controls whose value isn't 0
};

}  // namespace Orvanta
