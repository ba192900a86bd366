/*
 * Keeps the pressed, hovered and interactable states of touch areas, and carries out the click of
 * a button. The setters share one helper, which emits a signal only if the value changes. Before a
 * click has any effect, Responds() checks the item and the groups around it.
 */
#include "screens/items/TouchArea.h"

#include "events/EventBus.h"
#include "screens/ClickEvent.h"
#include "screens/items/Element.h"

namespace Orvanta {

namespace {
void SetAndSignal(bool& value, bool newValue, TouchArea& area, void (TouchArea::*changedSignal)()) {
    if (value == newValue) return;
    // Stored before the signal, so that handlers already read the new value.
    value = newValue;
    (area.*changedSignal)();
}
}  // namespace

void TouchArea::SetPressed(bool pressed) {
    SetAndSignal(_pressed, pressed, *this, &TouchArea::pressedChanged);
}
void TouchArea::SetHovered(bool hovered) {
    SetAndSignal(_hovered, hovered, *this, &TouchArea::hoveredChanged);
}
void TouchArea::SetInteractable(bool interactable) {
    SetAndSignal(_interactable, interactable, *this, &TouchArea::interactableChanged);
}

bool TouchArea::Responds() const {
    if (!_interactable) return false;
    // Begins with the item itself, so its own element can block it too.
    for (const QQuickItem* item = this; item; item = item->parentItem())
        if (const Element* element = Element::Of(item); element && !element->Interactable) return false;
    return true;
}

void TouchArea::itemChange(ItemChange change, const ItemChangeData& data) {
    // An item hidden while pressed or hovered could otherwise still count as such when it is shown
    // again.
    if (change == ItemVisibleHasChanged && !data.boolValue) {
        SetPressed(false);
        SetHovered(false);
    }
    QQuickItem::itemChange(change, data);
}

void ButtonArea::Click(const Pointer& /*pointer*/) {
    if (!Responds()) return;
    if (!_silent) {
        const Element* element = Element::ClosestTo(this);
        Post(ClickEvent{element ? &element->Object() : nullptr, _audioID});
    }
    Q_EMIT clicked();
    Clicked.Call();
}

}  // namespace Orvanta
