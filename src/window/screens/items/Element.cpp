#include "screens/items/Element.h"

#include "app/GameWindow.h"
#include "app/WindowEvents.h"
#include "events/EventBus.h"
#include "objects/Scene.h"
#include "screens/items/ScrollArea.h"

namespace Orvanta {

namespace {

// All elements of the process by their items, to find the object of an item that gets a pointer event.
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

const StandingListener<WindowClosesEvent> destroyScreens([](const WindowClosesEvent&) {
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

Element* Element::Around(const QQuickItem* item) {
    for (; item; item = item->parentItem())
        if (Element* element = Of(item)) return element;
    return nullptr;
}

Element& Element::Attach(GameObject& object, QQuickItem& item) {
    Element& element = *new Element;
    element._item = &item;
    element._ownsItem = !Around(item.parentItem());
    element._parent = object.Parent();
    element._isShown = object.ActiveSelf();
    element.Anchor = ReadPoint(item, "anchor", element.Anchor);
    element.Pivot = ReadPoint(item, "pivot", element.Pivot);
    element.WatchHierarchy();
    Elements()[&item] = &element;
    const void* key = &item;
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

// The item is deleted later, since one of its own functions may be running. An item that is described in the
// file of a view around it is only hidden, and deleted with that view: other items there may refer to it, and
// a Repeater doesn't clean up correctly if its items have been deleted.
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
        _item->setParentItem(&ParentItemIn(parent));
        UpdateVisibility();
    } else {
        // If the object wasn't activated or deactivated, its place among its siblings has changed.
        const bool hasVisibilityChanged = UpdateVisibility();
        if (!hasVisibilityChanged) UpdateDrawingOrder();
    }
}

QQuickItem& Element::ParentItemIn(const GameObject* object) {
    const Element* element = object ? object->GetInParents<Element>() : nullptr;
    if (!element || !element->_item) return Window().Canvas();
    ScrollArea* scroll = qobject_cast<ScrollArea*>(element->_item);
    return scroll ? scroll->Content() : *element->_item;
}

// Shows or hides the item if its object was activated or deactivated. An item with a property `shown`, such
// as a ScreenFrame, fades in and out by itself.
bool Element::UpdateVisibility() {
    // Qt hides an item with the item around it. But a parent object without an item hides nothing by itself,
    // so the state of the parents is checked here.
    const GameObject* parent = Object().Parent();
    const bool hasParentWithoutItem = parent && !Of(*parent);
    const bool isShown = hasParentWithoutItem ? Object().Active() : Object().ActiveSelf();
    if (!_item || _isShown == isShown) return false;
    _isShown = isShown;
    const bool fadesByItself = _item->metaObject()->indexOfProperty("shown") >= 0;
    if (fadesByItself)
        _item->setProperty("shown", isShown);
    else
        _item->setVisible(isShown);
    return true;
}

// Items must be drawn in the order of their objects, so this moves the item next to the item of the closest
// sibling object.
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
