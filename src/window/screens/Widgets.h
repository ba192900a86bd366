#pragma once

#include <vector>

#include "screens/Widget.h"

// What a screen is operated with. Change events come whenever a value really changes, whoever changes it; only the
// silent setters raise none.

namespace Orvanta {

class Button : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    Callbacks<>& Clicked() const;
    void Focus() const;  // the next thing to press, for keys and gamepad
};

class Toggle : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    bool IsOn() const;
    void SetOn(bool on) const;
    void SetOnSilently(bool on) const;
    Callbacks<bool>& Changed() const;
};

// Of its toggles only one is on. When another is switched on, that one already reads "on" while the old one says
// that it is off.
class ToggleGroup : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    std::vector<Toggle> Toggles() const;
    Toggle WhichIsOn() const;  // none if all are off
    void SetMayBeNone(bool may) const;
};

class Slider : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    float Value() const;
    void SetValue(float value) const;
    void SetValueSilently(float value) const;
    Callbacks<float>& Changed() const;
};

class Text : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    // May hold the marks that `Markup.h` lists.
    void Set(std::string_view text) const;
    std::string LinkAt(Vector2 screenPoint) const;  // its address; empty beside all links
    // What other players have written. It stays in its line and brings in no marks.
    void SetName(std::string_view name) const;
    std::string Get() const;
};

class Image : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    // The path of a picture file; an empty one clears it.
    void Set(std::string_view path) const;
    void SetAsItIsNow(const std::string& path) const;  // of a file that changes, or may be gone
    std::string Get() const;
    void SetBytes(std::string_view png) const;  // a picture that is in no file; JPEG will do too
    Color ColorAt(Vector2 share) const;  // of the picture's file, from (0, 0) at its lower left to (1, 1)
};

class Input : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    std::string Get() const;
    void Set(std::string_view text) const;
    void SetSilently(std::string_view text) const;
    void SetLimit(int characters) const;
    void Focus() const;
    // Not while a syllable is still being composed.
    Callbacks<const std::string&>& Changed() const;
    Callbacks<const std::string&>& Ended() const;  // with Enter, or by turning to something else
};

// How a player can move what scrolls.
struct ScrollMovement {
    bool Horizontal = false, Vertical = true;
    bool Elastic = true;     // can be pulled beyond its ends, and springs back
    bool Inertia = true;     // goes on when it is let go
    float Sensitivity = 80;  // of the wheel, in points a notch

    friend bool operator==(const ScrollMovement&, const ScrollMovement&) = default;
};

class ScrollView : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    GameObject& Content() const { return Object(); }  // child objects are placed in what scrolls
    Vector2 ContentSize() const;
    void SetContentSize(Vector2 size) const;
    // Of the content's upper left corner, seen from the view's: down the list is (0, 300).
    Vector2 ContentPosition() const;
    void SetContentPosition(Vector2 position) const;
    // From (0, 0), the lower left end, to (1, 1); 0 where all is seen anyway.
    Vector2 Share() const;
    void SetShare(Vector2 share) const;
    void SetShareSilently(Vector2 share) const;
    Callbacks<Vector2>& Changed() const;  // with the new share
    void Stop() const;                    // its rolling

    ScrollMovement Movement() const;
    void SetMovement(const ScrollMovement& movement) const;
};

class Dropdown : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    std::vector<std::string> Options() const;
    void SetOptions(const std::vector<std::string>& options) const;
    int Value() const;
    void SetValue(int option) const;
    void SetValueSilently(int option) const;
    Callbacks<int>& Changed() const;
};

}  // namespace Orvanta
