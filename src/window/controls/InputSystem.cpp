#include "controls/InputSystem.h"

#include "controls/Gamepads.h"
#include "controls/InputAction.h"
#include "controls/WindowEvents.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {

PerGameInstance<InputSystem> input;

Vector2 Stronger(Vector2 a, Vector2 b) {
    return b.LengthSquared() > a.LengthSquared() ? b : a;
}

}  // namespace

InputSystem& PlayerInput() {
    return *input;
}

InputSystem::InputSystem() {
    StartListening();
}

InputSystem::~InputSystem() {
    for (InputActionMap* map : _enabledMaps) map->_system = nullptr;
}

void InputSystem::Open() {
    if (_gamepads) return;
    _gamepads = std::make_unique<Gamepads>();
    if (HasWindow()) _windowEvents = std::make_unique<WindowEvents>(Window());
}

void InputSystem::Vibrate(const Vibration& vibration) {
    if (_gamepads) _gamepads->Vibrate(vibration);
}

// --- input from devices

void InputSystem::Push(uint32_t deviceId, Control control, Vector2 value) {
    // If a stick or position changes several times in a row, only its last value is stored, since a mouse can
    // report 1000 positions per second.
    const bool replacesLast = control.HasDirection() && !_changes.empty() &&
                              _changes.back().DeviceId == deviceId && _changes.back().Control == control;
    if (replacesLast) _changes.pop_back();
    _changes.push_back({deviceId, control, value});
}

void InputSystem::MoveFinger(int id, Touch::Phase phase, Vector2 position) {
    if (phase == Touch::Phase::Began) _fingers.push_back({id, position, position});
    for (Finger& finger : _fingers) {
        if (finger.Id != id || finger.EndPhase) continue;
        finger.Position = position;
        if (phase == Touch::Phase::Ended || phase == Touch::Phase::Canceled) finger.EndPhase = phase;
    }
}

void InputSystem::Apply(const DeviceValue& change) {
    _lastChangedDevice = change.Control.Device();
    std::erase_if(_heldValues, [&change](const DeviceValue& held) {
        return held.DeviceId == change.DeviceId && held.Control == change.Control;
    });
    if (change.Value != Vector2()) _heldValues.push_back(change);

    // If several devices hold the control, the strongest value counts.
    ControlState& state = _states[change.Control.Index()];
    state.Value = {};
    for (const DeviceValue& held : _heldValues)
        if (held.Control == change.Control) state.Value = Stronger(state.Value, held.Value);

    const bool isPressed = !change.Control.HasDirection() && state.Value.x >= MinPressedValue;
    if (isPressed != state.IsPressed) SetPressed(state, isPressed);
}

void InputSystem::SetPressed(ControlState& state, bool isPressed) {
    state.IsPressed = isPressed;
    state.IsUsedByShortcut = false;
    if (isPressed) {
        state.PressedFrame = _frame;
        state.PressPosition = Value("<Mouse>/position");
        state.PressNumber = ++_pressCount;
    } else {
        state.ReleasedFrame = _frame;
        state.ReleasePosition = Value("<Mouse>/position");
    }
}

// --- once per frame

void InputSystem::Update() {
    ++_frame;
    if (_gamepads) _gamepads->Update(_hasFocus);
    if (_windowEvents) _windowEvents->PassWaitingRelease();
    _wheel = std::exchange(_nextWheel, {});
    UpdateTouches();
    const std::vector<DeviceValue> changes = std::exchange(_changes, {});
    for (const DeviceValue& change : changes) {
        Apply(change);
        UpdateActions();  // before the next change, which may already release the same button
    }
    // Actions are also updated if no control has changed, since sticks and direction keys that are already
    // held trigger actions that have just been enabled.
    UpdateActions();
}

void InputSystem::UpdateTouches() {
    // Each finger is first listed as Began, even if it has already left the screen. It is then listed as
    // Ended or Canceled in the next frame.
    const auto phaseOf = [](const Finger& finger) {
        if (!finger.IsListed) return Touch::Phase::Began;
        if (finger.EndPhase) return *finger.EndPhase;
        const bool hasMoved = finger.Position != finger.PreviousPosition;
        return hasMoved ? Touch::Phase::Moved : Touch::Phase::Stationary;
    };
    _touches.clear();
    for (Finger& finger : _fingers) {
        const Touch::Phase phase = phaseOf(finger);
        const Vector2 delta = finger.Position - finger.PreviousPosition;
        _touches.push_back({finger.Id, phase, finger.Position, delta});
        finger.IsListed = true;
        finger.IsEndListed = phase == Touch::Phase::Ended || phase == Touch::Phase::Canceled;
        finger.PreviousPosition = finger.Position;
    }
    std::erase_if(_fingers, [](const Finger& finger) { return finger.IsEndListed; });
}

// --- actions

void InputSystem::UpdateActions() {
    MarkButtonsUsedByShortcuts();

    struct NewValue {
        Ref<InputAction> Action;
        Vector2 Value;
    };
    // All new values are collected before the first one is set, since the actions' callbacks may enable and
    // disable other actions.
    std::vector<NewValue> newValues;
    for (const InputActionMap* map : _enabledMaps)
        for (InputAction* action : map->Actions()) {
            const Vector2 value = ValueOf(*action);
            const bool hasChanged = value != action->_value;
            // While an action ignores a held button, its value is 0. So the release of the button doesn't
            // change the value, but SetValue must still be called to notice it.
            if (hasChanged || action->_ignoresHeldButton) newValues.push_back({action, value});
        }
    for (const auto& [action, value] : newValues)
        if (action && action->Map().Enabled()) action->SetValue(value);
}

// Marks the buttons of shortcuts that are held, so that they trigger no other kind of binding: Ctrl+Z must
// not start an action that is bound to Z alone.
void InputSystem::MarkButtonsUsedByShortcuts() {
    for (const InputActionMap* map : _enabledMaps)
        for (const InputAction* action : map->Actions())
            for (const InputBinding& binding : action->Bindings()) {
                const bool isShortcut = binding.BindingKind == InputBinding::Kind::Shortcut;
                if (!isShortcut || !IsShortcutHeld(binding) || !map->IsBindingAllowed(binding)) continue;
                const Control modifier = binding.Controls[0], button = binding.Controls[1];
                _states[modifier.Index()].IsUsedByShortcut = true;
                _states[button.Index()].IsUsedByShortcut = true;
            }
}

bool InputSystem::IsShortcutHeld(const InputBinding& shortcut) const {
    const ControlState &modifier = StateOf(shortcut.Controls[0]), &button = StateOf(shortcut.Controls[1]);
    const bool isInOrder = shortcut.Order == PressOrder::Any || modifier.PressNumber < button.PressNumber;
    return modifier.IsPressed && button.IsPressed && isInOrder;
}

Vector2 InputSystem::ValueOf(const InputBinding& binding) const {
    const auto& controls = binding.Controls;
    switch (binding.BindingKind) {
        case InputBinding::Kind::Shortcut:
            return {float(IsShortcutHeld(binding)), 0};
        case InputBinding::Kind::Directions: {
            // Returns 1 if a direction is held, otherwise 0. Each direction has two successive buttons.
            const auto valueOf = [&](size_t firstButton) {
                const bool isHeld = IsPressedOutsideShortcut(controls[firstButton]) ||
                                    IsPressedOutsideShortcut(controls[firstButton + 1]);
                return float(isHeld);
            };
            const Vector2 direction{valueOf(InputBinding::Right) - valueOf(InputBinding::Left),
                valueOf(InputBinding::Up) - valueOf(InputBinding::Down)};
            return direction.Normalized();  // so that runners aren't faster diagonally
        }
        default:  // Kind::Single
            if (controls[0].HasDirection()) return Value(controls[0]);
            return {float(IsPressedOutsideShortcut(controls[0])), 0};
    }
}

Vector2 InputSystem::ValueOf(const InputAction& action) const {
    Vector2 value;
    for (const InputBinding& binding : action.Bindings())
        if (action.Map().IsBindingAllowed(binding)) value = Stronger(value, ValueOf(binding));
    return value;
}

}  // namespace Orvanta
