/*
 * Turns the values that the input system computes for enabled maps into callbacks. Enabling a map
 * adds it to the system's list, and from then on new values arrive through SetValue, which starts,
 * performs or cancels the action. Presses and releases are stamped with the system's frame number,
 * which is only reachable while the map is enabled.
 */
#include "controls/InputAction.h"

#include "controls/InputSystem.h"
#include "core/Text.h"

namespace Orvanta {

// --- maps

InputActionMap::~InputActionMap() {
    // Disable can't be used here, since actions that are members of a derived map are already
    // destroyed.
    if (_system) std::erase(_system->_enabledMaps, this);
}

InputAction* InputActionMap::Find(std::string_view actionName) const {
    for (InputAction* action : _actions)
        if (action->Name() == actionName) return action;
    return nullptr;
}

void InputActionMap::Enable() {
    if (_system) return;
    _system = &PlayerInput();
    _system->_enabledMaps.push_back(this);
    // A button that is held now must be released first, while a held stick or Directions starts
    // its action at the next update.
    for (InputAction* action : _actions)
        action->_ignoresHeldButton = !action->_hasDirection && _system->ValueOf(*action) != Vector2();
}

void InputActionMap::Disable() {
    if (!_system) return;
    std::erase(_system->_enabledMaps, this);
    // Cancel reads the frame number through _system, so the pointer is cleared last.
    for (InputAction* action : _actions) action->SetValue({});
    _system = nullptr;
}

// --- actions

InputAction::InputAction(InputActionMap* map, std::string name, std::initializer_list<InputBinding> bindings)
    : _map(map),
      _name(std::move(name)),
      _bindings(bindings) {
    _hasDirection = std::ranges::any_of(_bindings, &InputBinding::HasDirection);
    map->_actions.push_back(this);
}

bool InputAction::WasPressed() const {
    return _map->_system && _pressedFrame == _map->_system->_frame;
}

bool InputAction::WasReleased() const {
    return _map->_system && _releasedFrame == _map->_system->_frame;
}

std::string InputAction::Label(InputDeviceKind device) const {
    for (const InputBinding& binding : _bindings)
        if (binding.Device() == device) return binding.Label();
    return {};
}

void InputAction::SetValue(Vector2 value) {
    const bool isHeld = value != Vector2();
    if (_ignoresHeldButton)
        _ignoresHeldButton = isHeld;
    else if (isHeld)
        Perform(value);
    else if (_isPressed)
        Cancel();
}

void InputAction::Perform(Vector2 value) {
    _value = value;
    const Ref<InputAction> self = this;  // a callback may destroy the action or disable its map
    if (!_isPressed) {
        _isPressed = true;
        _pressedFrame = _map->_system->_frame;
        Started.Call({*this, InputContext::Phase::Started, value});
    }
    // If a Started callback disabled the map, Cancel has already reset _isPressed and Performed is
    // skipped.
    if (self && _isPressed) Performed.Call({*this, InputContext::Phase::Performed, value});
}

void InputAction::Cancel() {
    _value = {};
    _isPressed = false;
    _releasedFrame = _map->_system->_frame;
    // Comes last because a callback may destroy the action.
    Canceled.Call({*this, InputContext::Phase::Canceled, _value});
}

// --- bindings

std::string InputBinding::Label() const {
    switch (BindingKind) {
        case Kind::Shortcut:
            return Format("{0} + {1}", Controls[0].Label(), Controls[1].Label());
        case Kind::Directions:
            // Names only the first button of each direction: indexes 0, 4, 2 and 6 give "W A S D".
            return Format("{0} {1} {2} {3}", Controls[Up].Label(), Controls[Left].Label(),
                Controls[Down].Label(), Controls[Right].Label());
        default:  // Kind::Single
            return std::string(Controls[0].Label());
    }
}

}  // namespace Orvanta
