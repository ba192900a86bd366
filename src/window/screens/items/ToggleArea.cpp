#include "screens/items/ToggleArea.h"

#include "screens/items/Element.h"

namespace Orvanta {

ToggleArea::~ToggleArea() {
    if (_group) _group->Leave(*this);
}

void ToggleArea::SetGroup(ToggleSet* group) {
    if (_group) _group->Leave(*this);
    _group = group;
    if (group) group->Join(*this);
}

void ToggleArea::Click(const Pointer& pointer) {
    if (Responds()) SetOn(!_on);
    ButtonArea::Click(pointer);
}

void ToggleArea::Set(bool on, bool tell) {
    if (_on == on) return;
    // Hidden toggles may all be off, since code may fill a screen step by step before it is shown.
    const Element* element = Element::Around(this);
    const bool isShown = element ? element->Object().Active() : isVisible();
    const auto isOn = [](const ToggleArea* toggle) { return toggle->_on; };
    const bool wouldLeaveNone = _group && !on && isShown && !_group->MayBeNone &&
                                std::count_if(_group->Toggles().begin(), _group->Toggles().end(), isOn) == 1;
    if (wouldLeaveNone) return;

    _on = on;
    onChanged();
    const QPointer<ToggleArea> still(this);
    if (on && _group)
        for (const std::vector<ToggleArea*> others = _group->Toggles(); ToggleArea * other : others)
            if (other != this) other->Set(false, tell);
    if (tell && still) Changed.Call(on);
}

}  // namespace Orvanta
