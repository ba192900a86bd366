#include "screens/items/SliderArea.h"

#include "app/ScreenPoints.h"

namespace Orvanta {

void SliderArea::SetFrom(double from) {
    _from = from;
    if (isComponentComplete()) Set(_value, true);
    valueChanged();
}
void SliderArea::SetTo(double to) {
    _to = to;
    if (isComponentComplete()) Set(_value, true);
    valueChanged();
}

void SliderArea::Set(double value, bool tell) {
    if (_whole) value = std::round(value);
    // While the QML file is being loaded, `from` and `to` may not be set yet.
    if (isComponentComplete()) value = std::clamp(value, std::min(_from, _to), std::max(_from, _to));
    if (std::isnan(value) || value == _value) return;
    _value = value;
    valueChanged();
    if (tell) Changed.Call(float(value));
}

void SliderArea::Press(const Pointer& pointer) {
    TouchArea::Press(pointer);
    Follow(pointer);
}

bool SliderArea::Step(QPointF direction) {
    constexpr double steps = 20;
    const double towards = _vertical ? -direction.y() : direction.x();
    const double before = _value;
    if (towards != 0) SetValue(_value + towards * (_whole ? 1 : (_to - _from) / steps));
    return _value != before;
}

void SliderArea::Follow(const Pointer& pointer) {
    if (!Responds()) return;
    const QPointF at = ToItem(*this, pointer.Position);
    const double length = (_vertical ? height() : width()) - _knob;
    const double way = (_vertical ? height() - at.y() : at.x()) - _knob / 2;
    if (length > 0) SetValue(_from + (_to - _from) * std::clamp(way / length, 0., 1.));
}

}  // namespace Orvanta
