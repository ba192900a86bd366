#pragma once

#include "controls/InputDevice.h"
#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Makes an item of a screen work like a key or a gamepad button: `control` is held down while a pointer
// presses the item.
//
//     Game.components: [{ type: "ScreenButton", control: "<Gamepad>/buttonSouth" }]
class ScreenButton final : public Component, public HandlesPress {
private:
    void OnPointerDown(const Pointer& /*pointer*/) override { _device.Press(_control); }
    void OnPointerUp(const Pointer& /*pointer*/) override { _device.ReleaseAll(); }
    void OnDisabled() override { _device.ReleaseAll(); }

    InputDevice _device;
    Control _control;
    TEMPLATE_FIELDS(_control)
};

}  // namespace Orvanta
