#include "controls/OVJoystick.h"

#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVJoystick)

void OVJoystick::Initialize() {
    TouchJoystick::Initialize();
    _cancelArea.SetActive(false);
}

void OVJoystick::OnPointerDown(const Pointer& pointer) {
    _cancelArea.SetActive(true);
    _cancelArea.SetSetting("chosen", 0);
    _shouldCancel = false;
    if (!_isPressed) OnPress();
    TouchJoystick::OnPointerDown(pointer);
}

// While the finger is at the cancel area, the joystick's knob is there too, and lifting the finger doesn't
// use the ability.
void OVJoystick::OnDrag(const Pointer& pointer) {
    _shouldCancel = IsAtCancelArea(pointer.Position);
    _cancelArea.SetSetting("chosen", _shouldCancel);
    if (_shouldCancel) {
        _knob.SetScreenPoint(_cancelArea.Middle());
    } else {
        // Disabling the joystick releases it. If the finger is still down when the joystick is enabled again,
        // the next drag presses it again.
        if (!_isPressed) OnPress();
        TouchJoystick::OnDrag(pointer);
    }
    PostEvent(OVJoystickEventType::Drag);
}

void OVJoystick::OnPointerUp(const Pointer& pointer) {
    OnRelease();
    TouchJoystick::OnPointerUp(pointer);
}

// Cancels the aiming if the joystick disappears, for example because the ability can't be aimed any more.
void OVJoystick::OnDisabled() {
    _shouldCancel = true;
    OnRelease();
    ResetJoystick();
}

bool OVJoystick::IsAtCancelArea(Vector2 finger) const {
    if (!_cancelArea) return false;
    const float distanceFromStart = (NeutralPosition() - finger).Length();
    const float distanceFromCancelArea = (_cancelArea.Middle() - finger).Length();
    return distanceFromStart > distanceFromCancelArea + _cancelBuffer;
}

void OVJoystick::OnPress() {
    _isPressed = true;
    PostEvent(OVJoystickEventType::Press);
}

void OVJoystick::OnRelease() {
    _cancelArea.SetActive(false);
    if (!_isPressed) return;
    _isPressed = false;
    PostEvent(OVJoystickEventType::Release);
    if (_shouldCancel) return;
    // Uses the ability by pressing its control and releasing it at once.
    _device.Press(_control);
    _device.ReleaseAll();
}

void OVJoystick::PostEvent(OVJoystickEventType type) const {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const PlayerRef playerRef = runner ? runner->GetPlayerRef() : PlayerRef();
    OVJoystickEvent::Trigger(_joystickType, type, RawValue(), playerRef, _shouldCancel);
}

}  // namespace Orvanta
