#include "screens/items/SliderArea.h"

#include "app/ScreenPoints.h"

namespace Orvanta {

void SliderArea::SetFrom(double from) {
    _from = from;
    if (isComponentComplete()) Set(_value, Notify::Yes);  // moves the value into the new range
    Q_EMIT valueChanged();
}
void SliderArea::SetTo(double to) {
    _to = to;
    if (isComponentComplete()) Set(_value, Notify::Yes);  // moves the value into the new range
    Q_EMIT valueChanged();
}

void SliderArea::Set(double value, Notify notify) {
    if (_whole) value = std::round(value);
    // While the QML file is being loaded, `from` and `to` might not be set yet, so the value isn't clamped.
    if (isComponentComplete()) value = std::clamp(value, std::min(_from, _to), std::max(_from, _to));
    if (std::isnan(value) || value == _value) return;
    _value = value;
    Q_EMIT valueChanged();
    if (notify == Notify::Yes) Changed.Call(float(value));
}

void SliderArea::Press(const Pointer& pointer) {
    TouchArea::Press(pointer);
    MoveKnob(pointer);
}

bool SliderArea::Step(QPointF direction) {
    constexpr double steps = 20;  // from one end to the other
    const double sign = _vertical ? -direction.y() : direction.x();
    const double stepSize = _whole ? 1 : (_to - _from) / steps;
    const double previousValue = _value;
    if (sign != 0) SetValue(_value + sign * stepSize);
    return _value != previousValue;
}

void SliderArea::MoveKnob(const Pointer& pointer) {
    if (!Responds()) return;
    const QPointF point = ToItem(*this, pointer.Position);
    const double trackLength = (_vertical ? height() : width()) - _knobLength;
    const double distanceFromStart = (_vertical ? height() - point.y() : point.x()) - _knobLength / 2;
    if (trackLength <= 0) return;
    const double share = std::clamp(distanceFromStart / trackLength, 0., 1.);
    SetValue(_from + (_to - _from) * share);
}

}  // namespace Orvanta
