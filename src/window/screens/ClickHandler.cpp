#include "screens/ClickHandler.h"

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(ClickHandler)

void ClickHandler::OnPointerDown(const Pointer& /*pointer*/) {
    _isPressed = true;
    _lastHoldTime = Time().UnscaledNow() - _intervalTime;  // so that PointerHold is called in this frame
    PointerDown.Call();
}

void ClickHandler::OnPointerUp(const Pointer& /*pointer*/) {
    _isPressed = false;
    PointerUp.Call();
}

void ClickHandler::OnLateUpdate() {
    const double now = Time().UnscaledNow();
    if (!_isPressed || now - _lastHoldTime < _intervalTime) return;
    _lastHoldTime = now;
    PointerHold.Call();
}

}  // namespace Orvanta
