/*
 * Remembers which controls a device holds and passes only changed values to the input system,
 * tagged with the device's number so that several devices can hold the same control.
 */
#include "controls/InputDevice.h"

#include "controls/InputSystem.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {
uint32_t lastId = 0;
}

InputDevice::InputDevice() : _id(++lastId) {}

InputDevice::~InputDevice() {
    if (GameInstance::HasCurrent()) ReleaseAll();  // a device can outlive its game instance
}

void InputDevice::Push(Control control, Vector2 value) {
    const auto held = std::ranges::find(_heldControls, control, &std::pair<Control, Vector2>::first);
    const bool isHeld = held != _heldControls.end();
    const Vector2 previousValue = isHeld ? held->second : Vector2();
    if (value == previousValue) return;
    // A control is listed at most once, so releasing it shortens the list and the loop in
    // ReleaseAll ends.
    if (isHeld) _heldControls.erase(held);
    if (value != Vector2()) _heldControls.emplace_back(control, value);
    PlayerInput().Push(_id, control, value);
}

void InputDevice::ReleaseAll() {
    while (!_heldControls.empty()) Release(_heldControls.back().first);
}

}  // namespace Orvanta
