#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A joystick on the screen. Its knob follows the finger within a maximum distance, and returns to its neutral
// position when the finger is lifted. Derived classes decide where the joystick appears and what it does.
class TouchJoystick : public View, public HandlesPress, public HandlesDrag {
public:
    // These callbacks pass how the knob is pushed. They are called in each frame, but not if both axes
    // are disabled, so that the knob can't move.
    Callbacks<Vector2> ValueUpdated;      // direction and distance: the length is 1 at the maximum distance
    Callbacks<Vector2> DirectionUpdated;  // the direction: the length is 1, or 0 if the knob isn't pushed
    Callbacks<float> MagnitudeUpdated;    // the distance, from 0 to 1
    Callbacks<> PointerDown, Dragged, PointerUp;

    Vector2 RawValue() const { return _rawValue; }
    const Widget& Knob() const { return _knob; }
    Vector2 NeutralPosition() const { return _neutralPosition; }  // in screen points

    void SetNeutralPosition() { SetNeutralPosition(_knob.ScreenPoint()); }  // to the knob's current position
    void SetNeutralPosition(Vector2 screenPoint);
    void ResetJoystick();

protected:
    virtual void Initialize();
    // Returns the knob's offset from its neutral position, in points, for a finger at this point.
    Vector2 KnobOffsetFor(Vector2 screenPoint) const;
    void MoveKnob(Vector2 offset);

    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;

    Widget _knob, _direction;  // `_direction` is rotated to where the knob is pushed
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
    void FadeKnob();

    Vector2 _rawValue, _neutralPosition;
};

}  // namespace Orvanta
