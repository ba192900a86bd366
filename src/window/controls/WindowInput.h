#pragma once

#include <optional>
#include <unordered_map>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"

namespace Orvanta {

// Translates the input of the window's keyboard, mouse and touch screen into controls. Positions are in
// screen points, with y up.
class WindowInput {
public:
    // `scanCode` is the native one, or 0 if it is unknown. The caller leaves out presses that a focused item
    // has handled, such as a text field. It must report all releases, since the focus may have changed while
    // the key was held.
    void PressKey(int qtKey, uint32_t scanCode);
    void ReleaseKey(int qtKey, uint32_t scanCode);
    bool IsKeyHeld(int qtKey, uint32_t scanCode) const {
        return _heldKeys.contains(IdOfKey(qtKey, scanCode));
    }

    enum class Button { Left, Right, Middle };
    void MoveMouse(Vector2 position);
    void SetPressed(Button button, bool isPressed);
    void TurnWheel(Vector2 notches) { PlayerInput().TurnWheel(notches); }
    void MoveFinger(int finger, Touch::Phase phase, Vector2 position);

    // Releases all keys and buttons. Called when the window loses the focus, because it doesn't get their
    // releases then.
    void ReleaseAll();

private:
    // Uses the scan code if possible, since the press and the release of a key can have different Qt::Keys:
    // Shift changes them.
    static uint32_t IdOfKey(int qtKey, uint32_t scanCode) { return scanCode ? scanCode : uint32_t(qtKey); }

    InputDevice _buttons, _positions;
    std::unordered_map<uint32_t, Control> _heldKeys;  // by IdOfKey
    std::optional<int> _pointingFinger;               // the finger that controls the "<Pointer>"
};

}  // namespace Orvanta
