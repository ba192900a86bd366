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
    const auto held = std::find_if(
        _held.begin(), _held.end(), [control](const auto& each) { return each.first == control; });
    const Vector2 previousValue = held == _held.end() ? Vector2() : held->second;
    if (value == previousValue) return;
    if (held != _held.end()) _held.erase(held);
    if (value != Vector2()) _held.emplace_back(control, value);
    PlayerInput().Push(_id, control, value);
}

void InputDevice::ReleaseAll() {
    while (!_held.empty()) Release(_held.back().first);
}

}  // namespace Orvanta
