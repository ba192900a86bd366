#pragma once

#include <map>
#include <string>

#include "core/Vector.h"
#include "events/Callbacks.h"
#include "objects/GameObject.h"

class QQuickItem;

namespace Orvanta {

// Ties a scene object to the item that it is on the screen: a screen, or a named item in one. The object leads:
// shown, hidden, moved to another parent or destroyed, it takes its item along.
class Element final : public Component {
public:
    static Element& Attach(GameObject& object, QQuickItem& item);
    static Element* Of(const GameObject& object);    // none if it isn't on the screen
    static Element* Of(const QQuickItem* item);      // none if it has no object
    static Element* Around(const QQuickItem* item);  // its own, or that of the closest item around it
    ~Element() override;

    QQuickItem* Item() const { return _item; }  // none once it is gone
    QQuickItem* Inside() const;                 // where the items of child objects go
    static QQuickItem* Inside(const GameObject* parent);

    // With everything in it.
    bool Interactable = true;
    bool TakesTouches = true;

    // Where its place is measured from and to, as shares of the parent's and of its own size: (0, 0) is the lower
    // left. An item can declare them as the points `anchor` and `pivot`.
    Vector2 Anchor{0, 1}, Pivot{0, 1};

    std::map<std::string, Callbacks<>, std::less<>> Calls;  // from animations

private:
    friend class GameObject;
    Element() = default;

    void OnHierarchyChanged() override;
    void OnEnabled() override { ShowAsObject(); }
    void OnDisabled() override { ShowAsObject(); }
    void OnDestroyed() override;
    bool ShowAsObject();  // false if it is so already
    void StackAmongSiblings();

    QQuickItem* _item = nullptr;
    bool _ownsItem = false;  // no other item's file describes it
    GameObject* _parent = nullptr;
    bool _shown = true;
};

}  // namespace Orvanta
