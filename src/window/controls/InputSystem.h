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

// A finger on the screen. One that has left is listed once more, with its end.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Canceled };

    int Finger = 0;
    Phase Is = Phase::Began;
    Vector2 Position, Delta;  // in screen points, y up; since the last frame
};

// The gamepad that the player had in hand is gone: unplugged, or its battery is empty.
struct GamepadLostEvent {};

// Turns what the player's hands do into actions, and answers those who look instead of listening.
class InputSystem final : Listeners<FrameBeginsEvent, FocusEvent> {
public:
    InputSystem();
    ~InputSystem();

    // Reads the window's keyboard, mouse and fingers from now on, and gamepads, which may come and go.
    void Open();

    bool IsPressed(Control button) const { return At(button).Pressed; }
    bool WasPressed(Control button) const { return At(button).PressedIn == _frame; }  // in this frame
    bool WasReleased(Control button) const { return At(button).ReleasedIn == _frame; }
    Vector2 PressedAt(Control button) const { return At(button).PressedAt; }  // the mouse's position
    Vector2 ReleasedAt(Control button) const { return At(button).ReleasedAt; }
    Vector2 Value(Control control) const { return At(control).Value; }
    Vector2 Wheel() const { return _wheel; }  // of the mouse, in notches to the right and up, in this frame
    const std::vector<Touch>& Touches() const { return _touches; }

    // What the player used last, so that hints name its buttons. A finger is the pointer.
    InputDeviceKind InHand = InputDeviceKind::Keyboard;

    // Keys or a gamepad have been used since the mouse was touched: its pointer would only be in the way.
    bool MouseRests() const {
        return _lastUsed != InputDeviceKind::Mouse && _lastUsed != InputDeviceKind::Pointer &&
               InHand == _lastUsed;
    }

    // Shakes the gamepad that is in hand. What is weaker than what can still be felt is left out.
    void Shake(const Vibration& vibration);

    // Takes in what happened since the last time, in its order. The window's frames begin with it.
    void Update();

    // --- for those who feed it: see InputDevice and WindowInput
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
        bool Consumed = false;  // by a shortcut, until it is released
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
    std::vector<Move> _held;   // what each device holds at the moment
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

// The current peer's.
InputSystem& PlayerInput();

}  // namespace Orvanta
