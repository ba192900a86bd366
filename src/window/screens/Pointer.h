#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"

namespace Orvanta {

class GameObject;

// A finger on the screen, or the mouse with its left button down. Places are in screen points: 1920 x 1080, from
// the lower left.
struct Pointer {
    int Finger = 0;  // -1 is the mouse
    Vector2 Position;
    Vector2 Delta;  // since its last event
    Vector2 PressedAt;
    Ref<GameObject> Over;  // the topmost item that is under it now, or the closest named one around that
};

// Components on an item of a screen derive from these too, to hear of pointers there. Only the topmost item under
// a pointer is asked; what it doesn't want goes to the item around it, and so on. All components of one item hear,
// together with the button, slider or whatever else the item is, even if that is switched off.

class HearsPress {
public:
    virtual void OnPointerDown(const Pointer& /*pointer*/) {}
    virtual void OnPointerUp(const Pointer& /*pointer*/) {}  // wherever that happens

protected:
    ~HearsPress() = default;
};

class HearsClick {
public:
    // Pressed and released on it, unless something around it began to be dragged meanwhile.
    virtual void OnPointerClick(const Pointer& pointer) = 0;

protected:
    ~HearsClick() = default;
};

class HearsDrag {
public:
    virtual void OnBeginDrag(const Pointer& /*pointer*/) {}
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& /*pointer*/) {}

protected:
    ~HearsDrag() = default;
};

// Whether a widget takes touches at a point, so that the world behind it doesn't hear of them.
bool IsOverWidget(Vector2 screenPoint);
// All items that take touches there, the topmost one first, each as the closest named item.
std::vector<GameObject*> ItemsAt(Vector2 screenPoint);
// The items in there show something else now, as slots of a list do: a double click doesn't press them.
void ForgetClicks(const GameObject& in);

}  // namespace Orvanta
