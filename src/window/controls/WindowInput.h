#pragma once

#include <optional>
#include <unordered_map>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"

namespace Orvanta {

// Passes the input of the window's keyboard, mouse and touch screen to the InputSystem, as values of controls
// such as "<Keyboard>/space". Positions are in screen points, with y up.
class WindowInput {
public:
    // `scanCode` is the native scan code, or 0 if it is unknown. Only call PressKey if no focused item, such
    // as a text field, has handled the press. Always call ReleaseKey, since the focus may have changed while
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
    void MoveFinger(int fingerId, Touch::Phase phase, Vector2 position);

    // Releases all keys and buttons. Call this when the window loses the focus, because the window then isn't
    // told when the player releases them.
    void ReleaseAll();

private:
    // Returns a number that identifies the key. This is the scan code if it is known. The Qt::Key can differ
    // between the press and the release of a key, because it depends on whether Shift is held.
    static uint32_t IdOfKey(int qtKey, uint32_t scanCode) { return scanCode ? scanCode : uint32_t(qtKey); }

    InputDevice _buttons, _positions;
    std::unordered_map<uint32_t, Control> _heldKeys;  // by IdOfKey
    std::optional<int> _pointingFinger;               // the id of the finger that controls the "<Pointer>"
};

}  // namespace Orvanta
