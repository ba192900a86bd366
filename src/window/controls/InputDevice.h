#pragma once

#include <vector>

#include "controls/Control.h"
#include "core/Vector.h"

namespace Orvanta {

// Holds controls down: the window's keyboard, a gamepad, a button drawn on the screen, a test.
//
//     InputDevice finger;
//     finger.Press("<Gamepad>/buttonSouth");
//     finger.Push("<Gamepad>/leftStick", {-1, 0});
//
// Actions follow at the beginning of the next frame. Where several devices hold the same control the strongest
// counts. A device that goes lets go of everything.
class InputDevice {
public:
    InputDevice();
    ~InputDevice();
    InputDevice(const InputDevice&) = delete;
    InputDevice& operator=(const InputDevice&) = delete;

    void Press(Control button) { Push(button, {1, 0}); }
    void Release(Control control) { Push(control, {}); }
    void Push(Control stick, Vector2 value);
    void ReleaseAll();

private:
    uint32_t _id;
    std::vector<std::pair<Control, Vector2>> _held;
};

}  // namespace Orvanta
