#include "screens/items/Element.h"

#include "app/GameWindow.h"
#include "app/WindowEvents.h"
#include "events/EventBus.h"
#include "objects/Scene.h"
#include "screens/items/ScrollArea.h"

namespace Orvanta {

namespace {

// Returns all elements of the process, by their items. When an item gets a pointer event, its object is found
// here.
std::unordered_map<const void*, Element*>& Elements() {
    static auto& elements = *new std::unordered_map<const void*, Element*>;
    return elements;
}

Vector2 ReadPoint(const QQuickItem& item, const char* property, Vector2 defaultValue) {
    const QVariant value = item.property(property);
    if (!value.isValid()) return defaultValue;
    const QPointF point = value.toPointF();
    return {float(point.x()), float(point.y())};
}

const PermanentListener<WindowClosesEvent> destroyScreens([](const WindowClosesEvent&) {
    for (const QQuickItem* item : Window().Canvas().childItems())
        if (const Element* element = Element::Of(item)) element->Object().DestroyNow();
});

}  // namespace

Element* Element::Of(const QQuickItem* item) {
    const auto entry = Elements().find(item);
    return entry == Elements().end() ? nullptr : entry->second;
}

Element* Element::Of(const GameObject& object) {
    return object.Get<Element>();
}

Element* Element::ClosestTo(const QQuickItem* item) {
    for (; item; item = item->parentItem())
        if (Element* element = Of(item)) return element;
    return nullptr;
}

Element& Element::Attach(GameObject& object, QQuickItem& item, ItemKind kind) {
    Element& element = *new Element;  // the object will own it
    element._item = &item;
    element._ownsItem = kind == ItemKind::Root;  // the items inside are deleted together with the root item
    // The last known state of the object, with which later changes are compared.
    element._parent = object.Parent();
    element._isShown = object.ActiveSelf();

    element.Anchor = ReadPoint(item, "anchor", element.Anchor);
    element.Pivot = ReadPoint(item, "pivot", element.Pivot);
    element.WatchHierarchy();
    Elements()[&item] = &element;
    // If the item is deleted before its object, the element stays, but without an item.
    const void* key = &item;  // only the address, since the item can no longer be used in the handler below
    QObject::connect(&item, &QObject::destroyed, [key] {
        const auto entry = Elements().extract(key);
        if (entry) entry.mapped()->_item = nullptr;
    });
    object.Attach(element);
    return element;
}

Element::~Element() {
    OnDestroyed();
}

// Hides the item, and deletes it later, since one of its own functions may be running.
//
// If the item is described in the file of a view around it, it is only hidden here, and deleted with that
// view. Other items in the file may refer to it, and a Repeater doesn't clean up correctly if its items have
// been deleted.
void Element::OnDestroyed() {
    if (!_item) return;
    if (CallbackOwner* owner = dynamic_cast<CallbackOwner*>(_item)) owner->ClearCallbacks();
    _item->setVisible(false);
    if (_ownsItem) _item->deleteLater();
    Elements().erase(_item);
    _item = nullptr;
}

void Element::OnHierarchyChanged() {
    if (!_item) return;
    GameObject* parent = Object().Parent();
    if (_parent != parent) {
        _parent = parent;
        // The object and the item are both added as the last child, so the drawing order is already right.
        _item->setParentItem(&ParentItemIn(parent));
        UpdateVisibility();
        return;
    }
    // The object still has the same parent. So it was activated, deactivated or moved among its siblings.
    const bool hasVisibilityChanged = UpdateVisibility();
    if (!hasVisibilityChanged) UpdateDrawingOrder();
}

QQuickItem& Element::ParentItemIn(const GameObject* object) {
    const Element* element = object ? object->GetInParents<Element>() : nullptr;
    if (!element || !element->_item) return Window().Canvas();
    ScrollArea* scroll = qobject_cast<ScrollArea*>(element->_item);
    return scroll ? scroll->Content() : *element->_item;
}

// Returns whether the item must be shown. Usually, this only depends on whether the object itself is set to
// active: if a parent object is inactive, its item is hidden, and Qt also hides the items in it. But if the
// parent object has no item, Qt can't do that, so all parent objects must be active too.
bool Element::MustBeVisible() const {
    const GameObject* parent = Object().Parent();
    const bool hasParentWithoutItem = parent && !Of(*parent);
    return hasParentWithoutItem ? Object().Active() : Object().ActiveSelf();
}

// Shows or hides the item if its object was activated or deactivated, and returns whether that was necessary.
// For an item with a property `shown`, such as a ScreenFrame, sets only this property, and the item fades by
// itself.
bool Element::UpdateVisibility() {
    const bool isShown = MustBeVisible();
    if (!_item || _isShown == isShown) return false;
    _isShown = isShown;
    const bool fadesByItself = _item->metaObject()->indexOfProperty("shown") >= 0;
    if (fadesByItself)
        _item->setProperty("shown", isShown);
    else
        _item->setVisible(isShown);
    return true;
}

// Changes the order in which Qt draws the items, so that it matches the order of their objects. The item is
// placed right after the item of the closest previous sibling. If no previous sibling has an item, it is
// placed right before the item of the closest next sibling.
void Element::UpdateDrawingOrder() {
    const auto itemOf = [this](const GameObject* sibling) {
        const Element* element = Of(*sibling);
        const bool hasSameParent =
            element && element->_item && element->_item->parentItem() == _item->parentItem();
        return hasSameParent ? element->_item : nullptr;
    };
    const std::vector<GameObject*>& siblings = _parent ? _parent->Children() : Object().GetScene().Roots();
    const size_t index = Object().SiblingIndex();
    for (size_t i = index; i-- > 0;)
        if (QQuickItem* previous = itemOf(siblings[i])) return _item->stackAfter(previous);
    for (size_t i = index + 1; i < siblings.size(); ++i)
        if (QQuickItem* next = itemOf(siblings[i])) return _item->stackBefore(next);
}

}  // namespace Orvanta
