#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"

namespace Orvanta {

class GameObject;

// A finger on the screen, the mouse with its left button pressed, or a press by keyboard or gamepad in a
// menu. Positions are in screen points, from the lower left corner. The screen always measures 1920 x 1080
// screen points.
struct Pointer {
    static constexpr int Mouse = -1;
    static constexpr int KeyboardOrGamepad = -2;

    int Id = 0;  // the finger's number, Mouse or KeyboardOrGamepad
    bool IsFinger() const { return Id >= 0; }

    Vector2 Position;
    Vector2 Delta;  // the movement since the pointer's last event
    Vector2 PressedAt;
    Ref<GameObject> Over;  // the topmost item under the pointer, or the closest named one around that
};

// Components on a screen's items derive from the following classes to receive pointer events. An event goes
// to the topmost item under the pointer. If neither this item nor its components handle such events, the
// event goes to the item around it, and so on. All components of the item that gets the event are called,
// even if the item is a button or another control that isn't interactable.

class HandlesPress {
public:
    virtual void OnPointerDown(const Pointer& /*pointer*/) {}
    // Called when the pointer is released, even outside the item, or when it begins to drag another item,
    // such as the list around this one.
    virtual void OnPointerUp(const Pointer& /*pointer*/) {}

protected:
    ~HandlesPress() = default;
};

class HandlesClick {
public:
    // Called when a pointer is pressed and released on the item. Not called if the pointer has dragged
    // another item in between, such as the list around this one.
    virtual void OnPointerClick(const Pointer& pointer) = 0;

protected:
    ~HandlesClick() = default;
};

class HandlesDrag {
public:
    virtual void OnBeginDrag(const Pointer& /*pointer*/) {}
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& /*pointer*/) {}

protected:
    ~HandlesDrag() = default;
};

// Returns whether a touch at this point is meant for a screen, and not for the level behind it. A touch that
// closely follows a click on a screen counts too, since it may be the second one of a double click.
bool IsOverWidget(Vector2 screenPoint);
// Returns the objects of all items that take touches at this point, the topmost one first. An unnamed item
// has no object, so the object of the closest named item around it is returned instead.
std::vector<GameObject*> ItemsAt(Vector2 screenPoint);
// Call this when items in an object are reused for different content, like the slots of a list. The second
// click of a double click is then ignored, because it was meant for the old content.
void ForgetClicks(const GameObject& parent);

}  // namespace Orvanta
