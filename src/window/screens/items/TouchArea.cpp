#include "screens/items/TouchArea.h"

#include "events/EventBus.h"
#include "screens/ClickEvent.h"
#include "screens/items/Element.h"

namespace Orvanta {

namespace {
void Change(bool& value, bool to, TouchArea& area, void (TouchArea::*changed)()) {
    if (std::exchange(value, to) != to) (area.*changed)();
}
}  // namespace

void TouchArea::SetPressed(bool pressed) {
    Change(_pressed, pressed, *this, &TouchArea::pressedChanged);
}
void TouchArea::SetHovered(bool hovered) {
    Change(_hovered, hovered, *this, &TouchArea::hoveredChanged);
}
void TouchArea::SetInteractable(bool interactable) {
    Change(_interactable, interactable, *this, &TouchArea::interactableChanged);
}

bool TouchArea::Responds() const {
    if (!_interactable) return false;
    for (const QQuickItem* item = this; item; item = item->parentItem())
        if (const Element* element = Element::Of(item); element && !element->Interactable) return false;
    return true;
}

void TouchArea::itemChange(ItemChange change, const ItemChangeData& data) {
    if (change == ItemVisibleHasChanged && !data.boolValue) {
        SetPressed(false);
        SetHovered(false);
    }
    QQuickItem::itemChange(change, data);
}

void ButtonArea::Click(const Pointer& /*pointer*/) {
    if (!Responds()) return;
    if (!_silent) {
        const Element* clicked = Element::Around(this);
        Post(ClickEvent{clicked ? &clicked->Object() : nullptr, _audioID});
    }
    clicked();
    Clicked.Call();
}

}  // namespace Orvanta
