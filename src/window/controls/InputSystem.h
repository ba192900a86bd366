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

// A finger on the screen. After the finger has left the screen, it is listed for one more frame as Ended or
// Canceled.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Canceled };

    int Finger = 0;
    Phase CurrentPhase = Phase::Began;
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

    // Starts to read input: from gamepads, which can be connected at any time, and from the keyboard, mouse
    // and touch screen of the game's window, if it has one.
    void Open();

    static constexpr float MinPressedValue = 0.5f;  // how far a trigger must be pulled to count as pressed
    bool IsPressed(Control button) const { return StateOf(button).IsPressed; }
    bool WasPressed(Control button) const { return StateOf(button).PressedFrame == _frame; }  // in this frame
    bool WasReleased(Control button) const { return StateOf(button).ReleasedFrame == _frame; }
    // These functions return where the mouse was when the button was last pressed or released.
    Vector2 PressPosition(Control button) const { return StateOf(button).PressPosition; }
    Vector2 ReleasePosition(Control button) const { return StateOf(button).ReleasePosition; }
    Vector2 Value(Control control) const { return StateOf(control).Value; }
    // Returns how far the mouse wheel was turned in this frame, in notches. Turning it up makes y positive.
    Vector2 Wheel() const { return _wheel; }
    const std::vector<Touch>& Touches() const { return _touches; }

    // The device that the player used last, so that hints can show its buttons. A touch screen counts as
    // Pointer.
    InputDeviceKind DeviceInUse = InputDeviceKind::Keyboard;
    bool IsTouchScreenInUse() const { return DeviceInUse == InputDeviceKind::Pointer; }

    // Returns whether the player used the keyboard or a gamepad last. The mouse pointer is hidden then.
    bool IsMouseIdle() const {
        const bool hasPointed =
            _lastChangedDevice == InputDeviceKind::Mouse || _lastChangedDevice == InputDeviceKind::Pointer;
        // A button on the screen can act as one of the gamepad. _lastChangedDevice is then the gamepad, but
        // DeviceInUse is the mouse or the touch screen.
        return !hasPointed && DeviceInUse == _lastChangedDevice;
    }

    // Starts a vibration of the gamepad that was used last. Does nothing if a stronger vibration is still
    // running, unless that one is a Loop.
    void Vibrate(const Vibration& vibration);

    // Applies all input since the last update, in the order in which it arrived, and triggers actions. Called
    // at the beginning of each frame of the window.
    void Update();

    // --- called by InputDevice and WindowInput
    void Push(uint32_t deviceId, Control control, Vector2 value);
    void MoveFinger(int id, Touch::Phase phase, Vector2 position);
    void TurnWheel(Vector2 notches) { _nextWheel += notches; }

private:
    friend class InputAction;
    friend class InputActionMap;

    struct DeviceValue {  // the value that one device gives to a control
        uint32_t DeviceId;
        Orvanta::Control Control;
        Vector2 Value;
    };
    struct ControlState {
        Vector2 Value;  // the strongest value that a device gives to the control
        bool IsPressed = false;
        bool IsUsedByShortcut = false;  // until its release, the button triggers no other kind of binding
        uint64_t PressNumber = 0;       // grows with each press of any button
        int64_t PressedFrame = -1, ReleasedFrame = -1;
        Vector2 PressPosition, ReleasePosition;  // of the mouse
    };
    struct Finger {
        int Id;
        Vector2 Position, PreviousPosition;
        std::optional<Touch::Phase> EndPhase;  // set when the finger has left the screen
        bool IsListed = false;                 // whether Touches has contained the finger
        bool IsEndListed = false;              // whether Touches has contained the finger with its EndPhase
    };

    void OnEvent(const FrameBeginsEvent&) override { Update(); }
    void OnEvent(const FocusEvent& event) override { _hasFocus = event.Focused; }
    const ControlState& StateOf(Control control) const { return _states[control.Index()]; }
    void Apply(const DeviceValue& change);
    void SetPressed(ControlState& state, bool isPressed);
    void UpdateActions();
    void MarkButtonsUsedByShortcuts();
    void UpdateTouches();
    bool IsShortcutHeld(const InputBinding& shortcut) const;
    Vector2 ValueOf(const InputBinding& binding) const;
    Vector2 ValueOf(const InputAction& action) const;
    bool IsPressedOutsideShortcut(Control button) const {
        return button && StateOf(button).IsPressed && !StateOf(button).IsUsedByShortcut;
    }

    std::vector<InputActionMap*> _enabledMaps;
    std::array<ControlState, Control::Count> _states;
    std::vector<DeviceValue> _changes;     // since the last update
    std::vector<DeviceValue> _heldValues;  // the values that aren't 0
    std::vector<Finger> _fingers;
    std::vector<Touch> _touches;
    Vector2 _wheel, _nextWheel;                                   // for this frame and for the next one
    InputDeviceKind _lastChangedDevice = InputDeviceKind::Mouse;  // whose control changed last
    int64_t _frame = 0;
    uint64_t _pressCount = 0;
    bool _hasFocus = true;
    std::unique_ptr<WindowEvents> _windowEvents;
    std::unique_ptr<Gamepads> _gamepads;
};

// Returns the input system of the current game instance.
InputSystem& PlayerInput();

}  // namespace Orvanta
