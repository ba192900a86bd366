#include "controls/InputSystem.h"

#include "controls/Gamepads.h"
#include "controls/InputAction.h"
#include "controls/WindowEvents.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {

const PerGame<InputSystem> input;

constexpr float PressPoint = 0.5f;  // how far a trigger must be pulled, from 0 to 1, to count as pressed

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
    for (InputActionMap* map : _maps) map->_system = nullptr;
}

void InputSystem::Open() {
    if (_gamepads) return;
    _gamepads = std::make_unique<Gamepads>();
    if (HasWindow()) _window = std::make_unique<WindowEvents>(Window());
}

void InputSystem::Shake(const Vibration& vibration) {
    if (_gamepads) _gamepads->Shake(vibration);
}

// --- input from devices

void InputSystem::Push(uint32_t device, Control control, Vector2 value) {
    const bool goesOn = control.HasDirection() && !_moves.empty() && _moves.back().Device == device &&
                        _moves.back().Of == control;
    if (goesOn) _moves.pop_back();  // a mouse can report 1000 positions per second
    _moves.push_back({device, control, value});
}

void InputSystem::MoveFinger(int finger, Touch::Phase phase, Vector2 position) {
    if (phase == Touch::Phase::Began) _fingers.push_back({finger, position, position});
    for (Finger& each : _fingers) {
        if (each.Id != finger || each.End) continue;
        each.At = position;
        if (phase == Touch::Phase::Ended || phase == Touch::Phase::Canceled) each.End = phase;
    }
}

void InputSystem::Apply(const Move& move) {
    _lastUsed = move.Of.Device();
    std::erase_if(
        _held, [&move](const Move& each) { return each.Device == move.Device && each.Of == move.Of; });
    if (move.Value != Vector2()) _held.push_back(move);

    State& state = _states[move.Of.Index()];
    state.Value = {};
    for (const Move& each : _held)
        if (each.Of == move.Of) state.Value = Stronger(state.Value, each.Value);

    const bool pressed = !move.Of.HasDirection() && state.Value.x >= PressPoint;
    if (pressed == state.Pressed) return;
    state.Pressed = pressed;
    state.Consumed = false;
    (pressed ? state.PressedIn : state.ReleasedIn) = _frame;
    (pressed ? state.PressedAt : state.ReleasedAt) = Value("<Mouse>/position");
    if (pressed) state.PressNumber = ++_presses;
}

// --- once per frame

void InputSystem::Update() {
    ++_frame;
    if (_gamepads) _gamepads->Update(_focused);
    _wheel = std::exchange(_nextWheel, {});
    UpdateTouches();
    for (const Move& move : std::exchange(_moves, {})) {
        Apply(move);
        UpdateActions();
    }
    UpdateActions();  // for maps that were enabled while a stick is held
}

void InputSystem::UpdateTouches() {
    _touches.clear();
    for (Finger& finger : _fingers) {
        // A finger that came and left between two frames is listed as Began now and as Ended in the next.
        Touch touch{finger.Id, Touch::Phase::Began, finger.At, finger.At - finger.Before};
        if (finger.Listed) {
            const bool moved = touch.Delta != Vector2();
            touch.Is = finger.End.value_or(moved ? Touch::Phase::Moved : Touch::Phase::Stationary);
            finger.Gone = finger.End.has_value();
        }
        finger.Listed = true;
        finger.Before = finger.At;
        _touches.push_back(touch);
    }
    std::erase_if(_fingers, [](const Finger& each) { return each.Gone; });
}

// --- actions

void InputSystem::UpdateActions() {
    for (const InputActionMap* map : _maps)
        for (const InputAction* action : map->Actions())
            for (const InputBinding& binding : action->Bindings())
                if (binding.Is == InputBinding::Kind::Shortcut && IsComplete(binding) && map->Lets(binding))
                    for (const Control part : {binding.Parts[0], binding.Parts[1]})
                        _states[part.Index()].Consumed = true;

    struct Change {
        Ref<InputAction> Action;
        Vector2 To;
    };
    std::vector<Change> changes;  // collected first, since callbacks may enable and disable maps
    for (const InputActionMap* map : _maps)
        for (InputAction* action : map->Actions())
            if (const Vector2 value = ValueOf(*action); value != action->_value || action->_waitsForRelease)
                changes.push_back({action, value});
    for (const Change& change : changes)
        if (change.Action && change.Action->Map().Enabled()) change.Action->Change(change.To);
}

bool InputSystem::IsComplete(const InputBinding& shortcut) const {
    const State &modifier = At(shortcut.Parts[0]), &button = At(shortcut.Parts[1]);
    return modifier.Pressed && button.Pressed &&
           (shortcut.Order == PressOrder::Any || modifier.PressNumber < button.PressNumber);
}

Vector2 InputSystem::ValueOf(const InputBinding& binding) const {
    const auto& parts = binding.Parts;
    const auto either = [this, &parts](
                            size_t first) { return float(IsFree(parts[first]) || IsFree(parts[first + 1])); };
    switch (binding.Is) {
        case InputBinding::Kind::Shortcut:
            return {float(IsComplete(binding)), 0};
        case InputBinding::Kind::Directions: {
            const Vector2 sum{either(6) - either(4), either(0) - either(2)};
            return sum.Normalized();  // so that a diagonal isn't faster
        }
        default:
            return parts[0].HasDirection() ? Value(parts[0]) : Vector2{float(IsFree(parts[0])), 0};
    }
}

Vector2 InputSystem::ValueOf(const InputAction& action) const {
    Vector2 value;
    for (const InputBinding& binding : action.Bindings())
        if (action.Map().Lets(binding)) value = Stronger(value, ValueOf(binding));
    return value;
}

}  // namespace Orvanta
