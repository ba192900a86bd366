#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A stick on the screen. Its knob follows the finger, no farther than its range, and goes home when the finger leaves.
// Classes that derive from it decide where it stands and what it looks like.
class TouchJoystick : public View, public HearsPress, public HearsDrag {
public:
    // Every frame, with how far the knob is pushed: 1 is the end of its range.
    Callbacks<Vector2> JoystickValue;
    Callbacks<Vector2> JoystickNormalizedValue;  // only the direction
    Callbacks<float> JoystickMagnitudeValue;
    Callbacks<> PointerDown, Dragged, PointerUp;

    Vector2 RawValue() const { return _rawValue; }
    const Widget& Knob() const { return _knob; }
    Vector2 NeutralPosition() const { return _neutralPosition; }  // the knob's home, in screen points

    void SetNeutralPosition() { SetNeutralPosition(_knob.ScreenPoint()); }  // where the knob is now
    void SetNeutralPosition(Vector2 screenPoint);
    void ResetJoystick();

protected:
    virtual void Initialize();
    virtual bool Publishes() const { return true; }
    // How far a finger pushes the knob, in points and as a value.
    Vector2 OffsetTo(Vector2 screenPoint) const;
    Vector2 Evaluate(Vector2 offset) const { return offset * (1 / _maxRange); }
    void Push(Vector2 offset);

    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;

    Widget _knob, _direction;  // the second one turns to where the knob is pushed
    BIND_OPTIONAL(_knob, _direction)

    bool _horizontalAxisEnabled = true, _verticalAxisEnabled = true;
    float _maxRange = 100;  // points
    float _pressedOpacity = 0.5f;
    TEMPLATE_FIELDS(_horizontalAxisEnabled, _verticalAxisEnabled, _maxRange, _pressedOpacity)

    float _targetOpacity = 1, _restingOpacity = 1;

private:
    void OnCreated() override { Initialize(); }
    void OnDisabled() override { ResetJoystick(); }
    void OnUpdate() override;

    Vector2 _rawValue, _neutralPosition;
};

}  // namespace Orvanta
