#pragma once

#include <string>

#include "core/Color.h"
#include "core/Vector.h"
#include "events/Callbacks.h"
#include "objects/GameObject.h"

class QQuickItem;

namespace Orvanta {

class Element;

// A handle to a named item of a screen. It is null until it is bound, and again when the item has been
// destroyed. Calls on a null widget do nothing and return defaults, so optional parts of a screen need no
// checks; only Object() throws.
//
// Positions and sizes are in points of a screen of 1920 x 1080, with y up.
class Widget {
public:
    Widget() = default;
    explicit Widget(const GameObject& object);  // null if the object has no item

    explicit operator bool() const { return Item(); }
    friend bool operator==(const Widget& a, const Widget& b) { return a._element == b._element; }

    // The item's scene object, with its components and children. Throws if this widget is null.
    GameObject& Object() const;
    bool ActiveSelf() const;
    bool Active() const;
    void SetActive(bool active) const;

    // The position of the item's pivot relative to its anchor, which is a point of the parent. By default,
    // the pivot is the upper left corner of the item, and the anchor is the upper left corner of the parent.
    // If a row, a grid or the QML property `anchors` (which has nothing to do with this anchor) places the
    // item, the next layout overwrites a position that is set here.
    Vector2 Position() const;
    void SetPosition(Vector2 position) const;
    Vector2 Size() const;
    void SetSize(Vector2 size) const;
    Vector2 PreferredSize() const;  // the size that its content needs
    float Scale() const;
    void SetScale(float scale) const;
    void SetRotation(float degrees) const;  // counter-clockwise
    void SetAnchor(Vector2 anchor, Vector2 pivot) const;

    // The position of the pivot on the screen.
    Vector2 ScreenPoint() const;
    void SetScreenPoint(Vector2 point) const;
    Vector2 Middle() const;                      // the centre of the item, as a screen point
    Vector2 ToLocal(Vector2 screenPoint) const;  // relative to the pivot
    bool Covers(Vector2 screenPoint) const;

    void SetColor(Color color) const;  // of a text or a picture

    float Opacity() const;
    void SetOpacity(float opacity) const;  // also applies to the items inside
    // Returns the item's own setting. The item may still not respond, because an item around it isn't
    // interactable.
    bool Interactable() const;
    // If false, the item doesn't respond to the player, and neither do the items inside. But if the item
    // itself is a TouchArea, such as the background of a panel, the items inside still respond.
    void SetInteractable(bool interactable) const;
    // If false, the item and the items inside ignore touches, which then go to what is behind them.
    void SetTakesTouches(bool takes) const;

    // Updates the layout of the item and of everything inside it immediately, so that sizes can be read.
    // Otherwise, layouts are only updated before the next picture.
    void Rebuild() const;

    // Draws the item above all screens until UndoLift is called. Meanwhile, it also takes touches before all
    // other items. It keeps its position in the layout of its screen.
    void Lift() const;
    void UndoLift() const;

    // Returns a property of the item as text, such as "easy" for `property string filter: "easy"`.
    std::string Setting(std::string_view name) const;
    // Sets a property that the item's file declares, such as `property real share`. It's cheap if the value
    // stays the same, so it can be called in every frame.
    void SetSetting(std::string_view name, double value) const;
    void SetSetting(std::string_view name, std::string_view value) const;  // `property string asset`

    // These functions control an animation inside the item. `animationName` is the animation's `objectName`.
    bool Play(std::string_view animationName) const;  // from the start; false if there is no such animation
    void Stop(std::string_view animationName) const;
    bool Plays(std::string_view animationName) const;
    // Calls a function whenever the item's file runs `Game.call(name)`, such as at a certain point of an
    // animation.
    void When(std::string_view name, std::function<void()> function) const;

protected:
    friend class Binder;
    static bool Fits(const QQuickItem& /*item*/) { return true; }

    QQuickItem* Item() const;
    template <class Area>
    Area* As() const {  // null if the item has another type
        return qobject_cast<Area*>(Item());
    }

    Ref<Element> _element;
};

}  // namespace Orvanta
