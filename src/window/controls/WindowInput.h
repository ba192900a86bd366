#pragma once

#include <unordered_map>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"

namespace Orvanta {

// Where the window reports what happens on keyboard, mouse and screen. Places are in screen points, y up.
class WindowInput {
public:
    // The key as Qt numbers it, and its place on the keyboard as the desktop numbers it (0 if it doesn't say).
    // What a text field takes isn't reported when it goes down. All is when it comes up: by then the keyboard may
    // belong to somebody else.
    void Key(int key, uint32_t place, bool down);
    bool IsDown(int key, uint32_t place) const { return _down.contains(IdOf(key, place)); }

    enum class Button { Left, Right, Middle };
    void Mouse(Vector2 position);
    void Mouse(Button button, bool down);
    void Wheel(Vector2 notches) { PlayerInput().TurnWheel(notches); }
    void Finger(int finger, Touch::Phase phase, Vector2 position);

    // The window lost the keyboard: nobody will tell when its keys come up.
    void Forget();

private:
    static uint32_t IdOf(int key, uint32_t place) { return place ? place : uint32_t(key); }

    InputDevice _buttons, _places;
    std::unordered_map<uint32_t, Control> _down;  // by place: with Shift, a key may come up as another one
    int _pointingFinger = -1;
};

}  // namespace Orvanta
