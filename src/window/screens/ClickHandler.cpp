#include "screens/ClickHandler.h"

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(ClickHandler)

void ClickHandler::OnPointerDown(const Pointer& /*pointer*/) {
    _isPressed = true;
    _holdStartTime = Time().UnscaledNow() - _intervalTime;
    PointerDown.Call();
}

void ClickHandler::OnPointerUp(const Pointer& /*pointer*/) {
    _isPressed = false;
    PointerUp.Call();
}

void ClickHandler::OnLateUpdate() {
    const double now = Time().UnscaledNow();
    if (!_isPressed || now - _holdStartTime < _intervalTime) return;
    _holdStartTime = now;
    PointerHold.Call();
}

}  // namespace Orvanta
