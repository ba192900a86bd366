#include "screens/items/ToggleArea.h"

#include "screens/items/Element.h"

namespace Orvanta {

bool ToggleSet::IsOnlyOneOn(const ToggleArea& toggle) const {
    return toggle.On() && std::ranges::count_if(_toggles, &ToggleArea::On) == 1;
}

ToggleArea::~ToggleArea() {
    if (_group) _group->Remove(*this);
}

void ToggleArea::SetGroup(ToggleSet* group) {
    if (_group) _group->Remove(*this);
    _group = group;
    if (group) group->Add(*this);
}

void ToggleArea::Click(const Pointer& pointer) {
    if (Responds()) SetOn(!_on);
    ButtonArea::Click(pointer);
}

bool ToggleArea::MustStayOn() const {
    if (!_group || _group->MayBeNone || !_group->IsOnlyOneOn(*this)) return false;
    // This rule only holds for toggles that the player can see. While a screen is still hidden, code may set
    // its toggles one after the other.
    const Element* element = Element::Around(this);
    return element ? element->Object().Active() : isVisible();
}

void ToggleArea::Set(bool on, Notify notify) {
    if (_on == on) return;
    if (!on && MustStayOn()) return;
    _on = on;
    onChanged();
    const QPointer<ToggleArea> self(this);  // a callback of another toggle may destroy this one
    if (on && _group) {
        const std::vector<ToggleArea*> toggles = _group->Toggles();  // a copy, since callbacks may change it
        for (ToggleArea* toggle : toggles)
            if (toggle != this) toggle->Set(false, notify);
    }
    if (notify == Notify::Yes && self) Changed.Call(on);  // for game code; QML gets the signal onChanged
}

}  // namespace Orvanta
