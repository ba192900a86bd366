/*
 * Turns the movement of a finger into a knob position and a value with a length of at most 1. A
 * press on a resting knob fixes the neutral position, drags move the knob relative to it, and
 * lifting the finger or disabling the joystick brings it back. These events set the value and a
 * target opacity, from which OnUpdate() feeds the callbacks, the direction widget and the fade.
 */
#include "screens/touch/TouchJoystick.h"

#include "core/Angle.h"
#include "core/Clock.h"

namespace Orvanta {

void TouchJoystick::Initialize() {
    _knob.SetAnchor({0.5f, 0.5f}, {0.5f, 0.5f});
    _restingOpacity = _targetOpacity = _knob.Opacity();
}

void TouchJoystick::SetNeutralPosition(Vector2 screenPoint) {
    _neutralPosition = screenPoint;
    _knob.SetScreenPoint(screenPoint);
}

void TouchJoystick::ResetJoystick() {
    _targetOpacity = _restingOpacity;
    // A resting knob stays where the layout has put it: _neutralPosition may be out of date, or
    // not set before the first press.
    if (_rawValue != Vector2()) MoveKnob({});
}

Vector2 TouchJoystick::KnobOffsetFor(Vector2 screenPoint) const {
    const Vector2 fingerOffset = screenPoint - _neutralPosition;
    // With a range of 100, a finger at (300, 400) gives (60, 80). A disabled axis is removed after
    // this limit, so without the vertical one the result is (60, 0) and the raw value 0.6.
    const Vector2 offset = fingerOffset.Normalized() * std::min(fingerOffset.Length(), _maxRange);
    return {_horizontalAxisEnabled ? offset.x : 0, _verticalAxisEnabled ? offset.y : 0};
}

void TouchJoystick::MoveKnob(Vector2 offset) {
    _rawValue = offset * (1 / _maxRange);
    _knob.SetScreenPoint(_neutralPosition + offset);
}

void TouchJoystick::OnPointerDown(const Pointer& /*pointer*/) {
    if (_rawValue == Vector2()) SetNeutralPosition();  // the layout may have moved the knob
    _targetOpacity = _pressedOpacity;
    PointerDown.Call();
}

void TouchJoystick::OnDrag(const Pointer& pointer) {
    Dragged.Call();
    MoveKnob(KnobOffsetFor(pointer.Position));
}

void TouchJoystick::OnPointerUp(const Pointer& /*pointer*/) {
    // Comes before the callback, so that game code already sees a raw value of zero.
    ResetJoystick();
    PointerUp.Call();
}

void TouchJoystick::OnUpdate() {
    if (_horizontalAxisEnabled || _verticalAxisEnabled) {
        ValueUpdated.Call(_rawValue);
        DirectionUpdated.Call(_rawValue.Normalized());
        MagnitudeUpdated.Call(_rawValue.Length());
    }
    // Zero has no direction, so the widget then keeps its last rotation.
    if (_rawValue != Vector2()) _direction.SetRotation(AngleOf(_rawValue));
    FadeKnob();
}

// Changes the knob's opacity gradually until it is _targetOpacity.
void TouchJoystick::FadeKnob() {
    // A fade from 1 to 0.5 takes 0.1 seconds.
    constexpr float opacityPerSecond = 5;
    const float maxChange = Time().UnscaledDelta() * opacityPerSecond, opacity = _knob.Opacity();
    if (opacity != _targetOpacity)
        _knob.SetOpacity(std::clamp(_targetOpacity, opacity - maxChange, opacity + maxChange));
}

}  // namespace Orvanta
