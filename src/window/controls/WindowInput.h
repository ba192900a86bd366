#pragma once

#include <unordered_map>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"

namespace Orvanta {

// Translates the input of the window's keyboard, mouse and touch screen into controls. Positions are in
// screen points, with y up.
class WindowInput {
public:
    // Called when a key is pressed or released. `key` is the Qt::Key, and `place` the native scan code, or 0
    // if it is unknown. Presses that a focused item has handled, such as a text field, aren't reported. All
    // releases are, since the focus may have changed while the key was held.
    void Key(int key, uint32_t place, bool down);
    bool IsDown(int key, uint32_t place) const { return _down.contains(IdOf(key, place)); }

    enum class Button { Left, Right, Middle };
    void Mouse(Vector2 position);
    void Mouse(Button button, bool down);
    void Wheel(Vector2 notches) { PlayerInput().TurnWheel(notches); }
    void Finger(int finger, Touch::Phase phase, Vector2 position);

    // Releases all keys and buttons. Called when the window loses the focus, because it doesn't get their
    // releases then.
    void Forget();

private:
    static uint32_t IdOf(int key, uint32_t place) { return place ? place : uint32_t(key); }

    InputDevice _buttons, _places;
    // The keys that are held, by IdOf. With Shift, the release of a key can have another Qt::Key than its
    // press.
    std::unordered_map<uint32_t, Control> _down;
    int _pointingFinger = -1;
};

}  // namespace Orvanta
