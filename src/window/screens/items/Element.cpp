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

Vector2 Declared(const QQuickItem& item, const char* name, Vector2 otherwise) {
    const QVariant value = item.property(name);
    return value.isValid() ? Vector2{float(value.toPointF().x()), float(value.toPointF().y())} : otherwise;
}

const StandingListener<WindowClosesEvent> endScreens([](const WindowClosesEvent&) {
    for (const QQuickItem* item : Window().Canvas().childItems())
        if (const Element* element = Element::Of(item)) element->Object().DestroyNow();
});

}  // namespace

Element* Element::Of(const QQuickItem* item) {
    const auto found = Elements().find(item);
    return found == Elements().end() ? nullptr : found->second;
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
    element._shown = object.ActiveSelf();
    element.Anchor = Declared(item, "anchor", element.Anchor);
    element.Pivot = Declared(item, "pivot", element.Pivot);
    element.WatchHierarchy();
    Elements()[&item] = &element;
    const void* key = &item;
    QObject::connect(&item, &QObject::destroyed, [key] {
        const auto gone = Elements().extract(key);
        if (gone) gone.mapped()->_item = nullptr;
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
    if (Speaker* speaker = dynamic_cast<Speaker*>(_item)) speaker->Silence();
    _item->setVisible(false);
    if (_ownsItem) _item->deleteLater();
    Elements().erase(std::exchange(_item, nullptr));
}

QQuickItem* Element::Inside() const {
    if (ScrollArea* scroll = qobject_cast<ScrollArea*>(_item)) return &scroll->Content();
    QQuickItem* declared = _item ? _item->property("inside").value<QQuickItem*>() : nullptr;
    return declared ? declared : _item;
}

void Element::OnHierarchyChanged() {
    if (!_item) return;
    GameObject* parent = Object().Parent();
    if (std::exchange(_parent, parent) != parent) {
        _item->setParentItem(Inside(parent));
        ShowAsObject();
    } else if (!ShowAsObject()) {
        StackAmongSiblings();
    }
}

QQuickItem* Element::Inside(const GameObject* parent) {
    const Element* around = parent ? parent->GetInParents<Element>() : nullptr;
    return around && around->_item ? around->Inside() : &Window().Canvas();
}

// Shows or hides the item if its object was activated or deactivated. An item with a property `shown`, such
// as a ScreenFrame, fades in and out by itself.
bool Element::ShowAsObject() {
    // An item is hidden with the item around it. But a parent object without an item hides nothing by itself.
    const GameObject* parent = Object().Parent();
    const bool shown = parent && !Of(*parent) ? Object().Active() : Object().ActiveSelf();
    if (!_item || std::exchange(_shown, shown) == shown) return false;
    if (_item->metaObject()->indexOfProperty("shown") >= 0)
        _item->setProperty("shown", _shown);
    else
        _item->setVisible(_shown);
    return true;
}

// Moves the item next to that of the closest sibling object, since items are drawn in the order of their
// objects.
void Element::StackAmongSiblings() {
    const auto itemOf = [this](const GameObject* sibling) {
        const Element* element = Of(*sibling);
        const bool isBeside =
            element && element->_item && element->_item->parentItem() == _item->parentItem();
        return isBeside ? element->_item : nullptr;
    };
    const std::vector<GameObject*>& siblings = _parent ? _parent->Children() : Object().GetScene().Roots();
    const size_t place = Object().SiblingIndex();
    for (size_t i = place; i-- > 0;)
        if (QQuickItem* before = itemOf(siblings[i])) return _item->stackAfter(before);
    for (size_t i = place + 1; i < siblings.size(); ++i)
        if (QQuickItem* after = itemOf(siblings[i])) return _item->stackBefore(after);
}

}  // namespace Orvanta
