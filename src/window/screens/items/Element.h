#pragma once

#include <map>
#include <string>

#include "core/Vector.h"
#include "events/Callbacks.h"
#include "objects/GameObject.h"

class QQuickItem;

namespace Orvanta {

// Connects a scene object with its QML item: the root item of a view, or a named item in one. The item
// follows the object: it is shown, hidden, moved to another parent and destroyed with it.
class Element final : public Component {
public:
    enum class ItemKind { Root, Inside };  // the root item of a view, or a named item inside it
    static Element& Attach(GameObject& object, QQuickItem& item, ItemKind kind);
    static Element* Of(const GameObject& object);  // null if the object has no item
    static Element* Of(const QQuickItem* item);    // null if the item has no object
    // Returns the element of the item, or of the closest item around it that has one. Null if there is none.
    static Element* ClosestTo(const QQuickItem* item);
    ~Element() override;

    QQuickItem* Item() const { return _item; }  // null once it has been destroyed
    // Returns the item in which the items of an object's children are placed. This is the canvas if `object`
    // is null, or if neither the object nor any of its parents has an item.
    static QQuickItem& ParentItemIn(const GameObject* object);

    // Widget::SetInteractable and Widget::SetTakesTouches describe these settings, which also apply to all
    // items inside this item.
    bool Interactable = true;  // not used for a TouchArea, which has the property `interactable` instead
    bool TakesTouches = true;

    // The anchor is a point of the parent item, and the pivot is a point of the item itself. A widget's
    // position is the offset from the anchor to the pivot. Both points are relative to the size of their
    // item, from (0, 0) at the lower left to (1, 1) at the upper right. A QML file can set them by declaring
    // the properties `anchor` and `pivot`.
    Vector2 Anchor{0, 1}, Pivot{0, 1};

    std::map<std::string, Callbacks<>, std::less<>> Calls;  // by the name that QML passes to Game.call

private:
    friend class GameObject;
    Element() = default;

    void OnHierarchyChanged() override;
    void OnEnabled() override { UpdateVisibility(); }
    void OnDisabled() override { UpdateVisibility(); }
    void OnDestroyed() override;
    bool MustBeVisible() const;
    bool UpdateVisibility();
    void UpdateDrawingOrder();

    QQuickItem* _item = nullptr;
    bool _ownsItem = false;         // false if it is described in the file of a view around it
    GameObject* _parent = nullptr;  // the object's last known parent, to notice when it gets another one
    bool _isShown = true;
};

}  // namespace Orvanta
