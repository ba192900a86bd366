#pragma once

#include <vector>

#include "screens/Widget.h"

// Handles to the controls on a screen. Changed() is called when a value has changed, by the player or by
// code, but not by a `...Silently` function.

namespace Orvanta {

class Button : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    Callbacks<>& Clicked() const;
    void Focus() const;  // gives it the focus of keyboard and gamepad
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

// A group of toggles of which at most one is on. When a toggle is switched on, the old one is switched off.
// Only then is Changed() called, first that of the old toggle and then that of the new one.
class ToggleGroup : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    std::vector<Toggle> Toggles() const;
    Toggle Selected() const;                      // null if all are off
    void SetCanAllBeOff(bool canAllBeOff) const;  // whether the last toggle that is on can be switched off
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

    // The text can contain the tags that Markup.h lists.
    void Set(std::string_view text) const;
    std::string LinkAt(Vector2 screenPoint) const;  // the address of the link there, or empty
    // Shows a name that a player has chosen: in one line, and without interpreting tags.
    void SetPlainText(std::string_view name) const;
    std::string Get() const;
};

class Image : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    // Shows an image file. An empty path clears the image.
    void Set(std::string_view path) const;
    // Like Set, but for a file that may have changed or been deleted since it was last shown.
    void ShowLatestVersionOf(const std::string& path) const;
    std::string Get() const;                    // returns the path
    void SetBytes(std::string_view png) const;  // an image in memory; JPEG works too
    // Returns the colour at a point of the image file, from (0, 0) at the lower left to (1, 1).
    Color ColorAt(Vector2 relativePosition) const;
};

class Input : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    std::string Get() const;
    void Set(std::string_view text) const;
    void SetSilently(std::string_view text) const;
    void SetMaxLength(int characters) const;
    void Focus() const;
    // Called after each change, but not while an input method is composing a character.
    Callbacks<const std::string&>& Changed() const;
    Callbacks<const std::string&>& Ended() const;  // the player pressed Enter or left the field
};

// How the player can move the content of a scroll view.
struct ScrollMovement {
    bool Horizontal = false, Vertical = true;
    bool Elastic = true;     // can be dragged beyond its ends, and springs back
    bool Inertia = true;     // keeps rolling after a drag
    float Sensitivity = 80;  // points per notch of the mouse wheel

    friend bool operator==(const ScrollMovement&, const ScrollMovement&) = default;
};

class ScrollView : public Widget {
public:
    using Widget::Widget;
    static bool Fits(const QQuickItem& item);

    GameObject& Content() const { return Object(); }  // the parent for objects that scroll with the content
    Vector2 ContentSize() const;
    void SetContentSize(Vector2 size) const;
    // The offset from the view's upper left corner to the content's. After scrolling down by 300 points, it
    // is (0, 300).
    Vector2 ContentPosition() const;
    void SetContentPosition(Vector2 position) const;
    // How far the view is scrolled in each direction: (0, 0) shows the lower left end of the content, (1, 1)
    // the upper right end. The value is 0 in a direction in which the whole content is visible.
    Vector2 RelativePosition() const;
    void SetRelativePosition(Vector2 position) const;
    void SetRelativePositionSilently(Vector2 position) const;
    Callbacks<Vector2>& Changed() const;  // the argument is the new RelativePosition()
    void Stop() const;                    // ends the rolling after a drag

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
