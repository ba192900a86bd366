#pragma once

#include "screens/items/TouchArea.h"

namespace Orvanta {

// A value that the player sets by dragging a knob along a track. `from` is the left end of the track or, with
// `vertical`, its lower end.
class SliderArea : public TouchArea, public CallbackOwner {
    Q_OBJECT
    Q_PROPERTY(double from READ From WRITE SetFrom NOTIFY valueChanged)
    Q_PROPERTY(double to READ To WRITE SetTo NOTIFY valueChanged)
    Q_PROPERTY(double value READ Value WRITE SetValue NOTIFY valueChanged)
    Q_PROPERTY(double share READ Share NOTIFY valueChanged)
    Q_PROPERTY(bool whole MEMBER _whole)
    Q_PROPERTY(bool vertical MEMBER _vertical)
    Q_PROPERTY(double knob MEMBER _knobLength NOTIFY valueChanged)
public:
    Callbacks<float> Changed;

    double From() const { return _from; }
    double To() const { return _to; }
    void SetFrom(double from);
    void SetTo(double to);
    double Value() const { return _value; }
    void SetValue(double value) { Set(value, Notify::Yes); }
    void SetValueSilently(double value) { Set(value, Notify::No); }
    // Returns the position of the value on the track: 0 at `from`, 1 at `to`.
    double Share() const { return _to == _from ? 0 : (_value - _from) / (_to - _from); }

    int HandledEvents() const override { return Presses | Drags; }
    void Press(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override { MoveKnob(pointer); }
    bool Step(QPointF direction) override;
    void ClearCallbacks() override { Changed.Clear(); }

Q_SIGNALS:
    void valueChanged();

private:
    void Set(double value, Notify notify);
    void MoveKnob(const Pointer& pointer);

    double _from = 0, _to = 1, _value = 0;
    double _knobLength = 0;  // the knob's centre stops half of this length before the ends of the track
    bool _whole = false, _vertical = false;
};

}  // namespace Orvanta
