#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "app/GameWindow.h"
#include "controls/Control.h"
#include "controls/Vibration.h"
#include "core/Vector.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"

namespace Orvanta {

class Gamepads;
class InputAction;
class InputActionMap;
class WindowEvents;
struct InputBinding;

// A finger on the screen. After it has left, it is listed for one more frame as Ended or Canceled.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Canceled };

    int Finger = 0;
    Phase Is = Phase::Began;
    Vector2 Position, Delta;  // in screen points, y up; Delta is the movement since the last frame
};

// Posted when the gamepad that the player is using gets disconnected.
struct GamepadLostEvent {};

// Collects the input of all devices and triggers the actions that are bound to it. The state of each control
// can also be polled.
class InputSystem final : Listeners<FrameBeginsEvent, FocusEvent> {
public:
    InputSystem();
    ~InputSystem();

    // Starts to read gamepads, which can be connected at any time, and the window's keyboard, mouse and touch
    // screen, if there is a window.
    void Open();

    bool IsPressed(Control button) const { return At(button).Pressed; }
    bool WasPressed(Control button) const { return At(button).PressedIn == _frame; }  // in this frame
    bool WasReleased(Control button) const { return At(button).ReleasedIn == _frame; }
    // Return where the mouse was when the button was last pressed or released.
    Vector2 PressedAt(Control button) const { return At(button).PressedAt; }
    Vector2 ReleasedAt(Control button) const { return At(button).ReleasedAt; }
    Vector2 Value(Control control) const { return At(control).Value; }
    // Returns how far the mouse wheel was turned in this frame, in notches. Turning it up makes y positive.
    Vector2 Wheel() const { return _wheel; }
    const std::vector<Touch>& Touches() const { return _touches; }

    // The device that the player used last, so that hints can show its buttons. A touch screen is Pointer.
    InputDeviceKind InHand = InputDeviceKind::Keyboard;

    // Returns whether the player used the keyboard or a gamepad last. The mouse pointer is hidden then.
    // Buttons on the screen also press gamepad controls, but don't change InHand.
    bool MouseRests() const {
        return _lastUsed != InputDeviceKind::Mouse && _lastUsed != InputDeviceKind::Pointer &&
               InHand == _lastUsed;
    }

    // Makes the gamepad that was used last vibrate. Ignored if a stronger vibration with a limited time is
    // still running.
    void Shake(const Vibration& vibration);

    // Applies all input since the last update in its order, and triggers actions. Called at the beginning of
    // each frame of the window.
    void Update();

    // --- called by InputDevice and WindowInput
    void Push(uint32_t device, Control control, Vector2 value);
    void MoveFinger(int finger, Touch::Phase phase, Vector2 position);
    void TurnWheel(Vector2 notches) { _nextWheel += notches; }

private:
    friend class InputAction;
    friend class InputActionMap;

    struct Move {
        uint32_t Device;
        Control Of;
        Vector2 Value;
    };
    struct State {
        Vector2 Value;
        bool Pressed = false;
        bool Consumed = false;  // pressed as part of a shortcut, so it triggers no other kind of binding
        uint64_t PressNumber = 0;
        int64_t PressedIn = -1, ReleasedIn = -1;
        Vector2 PressedAt, ReleasedAt;
    };
    struct Finger {
        int Id;
        Vector2 At, Before;
        std::optional<Touch::Phase> End;
        bool Listed = false, Gone = false;
    };

    void OnEvent(const FrameBeginsEvent&) override { Update(); }
    void OnEvent(const FocusEvent& notice) override { _focused = notice.Focused; }
    const State& At(Control control) const { return _states[control.Index()]; }
    void Apply(const Move& move);
    void UpdateActions();
    void UpdateTouches();
    bool IsComplete(const InputBinding& shortcut) const;
    Vector2 ValueOf(const InputBinding& binding) const;
    Vector2 ValueOf(const InputAction& action) const;
    bool IsFree(Control button) const { return button && At(button).Pressed && !At(button).Consumed; }

    std::vector<InputActionMap*> _maps;  // the enabled ones
    std::array<State, Control::Count> _states;
    std::vector<Move> _moves;  // since the last update
    std::vector<Move> _held;   // the controls that each device is holding
    std::vector<Finger> _fingers;
    std::vector<Touch> _touches;
    Vector2 _wheel, _nextWheel;
    InputDeviceKind _lastUsed = InputDeviceKind::Mouse;
    int64_t _frame = 0;
    uint64_t _presses = 0;
    bool _focused = true;
    std::unique_ptr<WindowEvents> _window;
    std::unique_ptr<Gamepads> _gamepads;
};

// Returns the input system of the current game instance.
InputSystem& PlayerInput();

}  // namespace Orvanta
