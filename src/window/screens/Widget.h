#pragma once

#include <string>

#include "core/Color.h"
#include "core/Vector.h"
#include "events/Callbacks.h"
#include "objects/GameObject.h"

class QQuickItem;

namespace Orvanta {

class Element;

// A handle to a named item of a screen. It is none until it is bound, and again once the item is gone; none takes
// every call and does nothing, so optional parts of a screen need no questions.
//
// Places and sizes are in points of a screen of 1920 x 1080, with y up.
class Widget {
public:
    Widget() = default;
    explicit Widget(const GameObject& object);  // none if the object is no item

    explicit operator bool() const { return Item(); }
    friend bool operator==(const Widget& a, const Widget& b) { return a._element == b._element; }

    // For components, children, look-ups by path. Only of a widget that isn't none.
    GameObject& Object() const;
    bool ActiveSelf() const;
    bool Active() const;
    void SetActive(bool active) const;

    // From the upper left corner of its parent to its own, unless the item declares another `anchor` and `pivot`.
    // What a row, a grid or an anchor places goes back there with the next layout.
    Vector2 Position() const;
    void SetPosition(Vector2 position) const;
    Vector2 Size() const;
    void SetSize(Vector2 size) const;
    Vector2 PreferredSize() const;  // what its content asks for
    float Scale() const;
    void SetScale(float scale) const;
    void SetRotation(float degrees) const;  // counter-clockwise
    void SetAnchor(Vector2 anchor, Vector2 pivot) const;

    // Its pivot on the screen, whatever it is in.
    Vector2 ScreenPoint() const;
    void SetScreenPoint(Vector2 point) const;
    Vector2 Middle() const;
    Vector2 ToLocal(Vector2 screenPoint) const;  // from its pivot
    bool Covers(Vector2 screenPoint) const;

    void SetColor(Color color) const;  // of a text or a picture

    // These hold for all that is in it too.
    float Opacity() const;
    void SetOpacity(float opacity) const;
    bool Interactable() const;  // itself
    void SetInteractable(bool interactable) const;
    void SetTakesTouches(bool takes) const;  // else they go to what is behind it

    // Places everything in it before it returns, for code that measures what it has just filled in.
    void Rebuild() const;

    // Draws it above all screens, and gives it the touches there, until it is lowered again. It keeps its place in
    // its screen and its layout.
    void Lift() const;
    void Lower() const;

    // What its file declares for the code: `property string filter: "easy"`.
    std::string Setting(std::string_view name) const;
    // The other way: its `property real share` follows the game. Costs nothing while it stays the same.
    void SetSetting(std::string_view name, double value) const;
    void SetSetting(std::string_view name, std::string_view value) const;  // `property string asset`

    // The animations in it, by their `objectName`; what they announce with `Game.call("OnCovered")`.
    bool Play(std::string_view animation) const;  // from its start; false if there is none
    void Stop(std::string_view animation) const;
    bool Plays(std::string_view animation) const;
    void When(std::string_view called, std::function<void()> then) const;

protected:
    friend class Binder;
    static bool Fits(const QQuickItem& /*item*/) { return true; }

    QQuickItem* Item() const;
    template <class Area>
    Area* As() const {  // the item, if it is one; only for sources that know Qt
        return qobject_cast<Area*>(Item());
    }

    Ref<Element> _element;
};

}  // namespace Orvanta
