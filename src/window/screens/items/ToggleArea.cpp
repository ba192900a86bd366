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
    if (!_group || _group->CanAllBeOff || !_group->IsOnlyOneOn(*this)) return false;
    // A toggle that the player can't see may be switched off, even if the group then has none that is on. For
    // example, code sets the toggles of a hidden screen one after the other.
    const Element* element = Element::ClosestTo(this);
    return element ? element->Object().Active() : isVisible();
}

void ToggleArea::Set(bool on, Notify notify) {
    if (_on == on) return;
    if (!on && MustStayOn()) return;
    _on = on;
    const QPointer<ToggleArea> self(this);  // null if one of the following calls deletes this toggle
    Q_EMIT onChanged();                     // notifies QML, also of silent changes
    if (self && on && _group) SwitchOffOthersInGroup(notify);
    if (self && notify == Notify::Yes) Changed.Call(on);  // notifies game code
}

void ToggleArea::SwitchOffOthersInGroup(Notify notify) {
    const std::vector<ToggleArea*>& group = _group->Toggles();
    const std::vector<QPointer<ToggleArea>> toggles(group.begin(), group.end());  // callbacks may change it
    for (const QPointer<ToggleArea>& toggle : toggles)
        if (toggle && toggle != this) toggle->Set(false, notify);
}

}  // namespace Orvanta
