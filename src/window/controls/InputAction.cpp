#include "controls/InputAction.h"

#include "controls/InputSystem.h"
#include "core/Text.h"

namespace Orvanta {

// --- maps

InputActionMap::~InputActionMap() {
    if (_system) std::erase(_system->_maps, this);
}

InputAction* InputActionMap::Find(std::string_view action) const {
    for (InputAction* each : _actions)
        if (each->Name() == action) return each;
    return nullptr;
}

void InputActionMap::Enable() {
    if (_system) return;
    _system = &PlayerInput();
    _system->_maps.push_back(this);
    for (InputAction* action : _actions)
        action->_waitsForRelease = !action->_hasDirection && _system->ValueOf(*action) != Vector2();
}

void InputActionMap::Disable() {
    if (!_system) return;
    std::erase(_system->_maps, this);
    for (InputAction* action : _actions) action->Change({});
    _system = nullptr;
}

// --- actions

InputAction::InputAction(InputActionMap* map, std::string name, std::initializer_list<InputBinding> bindings)
    : _map(map),
      _name(std::move(name)),
      _bindings(bindings) {
    _hasDirection = std::any_of(
        _bindings.begin(), _bindings.end(), [](const InputBinding& each) { return each.HasDirection(); });
    map->_actions.push_back(this);
}

bool InputAction::WasPressed() const {
    return _map->_system && _pressedIn == _map->_system->_frame;
}

bool InputAction::WasReleased() const {
    return _map->_system && _releasedIn == _map->_system->_frame;
}

std::string InputAction::Label(InputDeviceKind device) const {
    for (const InputBinding& binding : _bindings)
        if (binding.Device() == device) return binding.Label();
    return {};
}

void InputAction::Change(Vector2 value) {
    const bool held = value != Vector2();
    if (_waitsForRelease) {
        _waitsForRelease = held;
        return;
    }
    if (!held && !_underway) return;
    _value = value;
    if (!held) {
        _underway = false;
        _releasedIn = _map->_system->_frame;
        return Canceled.Call({*this, InputContext::Phase::Canceled, value});
    }
    const Ref<InputAction> self = this;
    if (!_underway) {
        _underway = true;
        _pressedIn = _map->_system->_frame;
        Started.Call({*this, InputContext::Phase::Started, value});
    }
    if (self && _underway) Performed.Call({*this, InputContext::Phase::Performed, value});
}

// --- bindings

std::string InputBinding::Label() const {
    std::vector<std::string_view> parts;
    for (const Control part : Parts)
        if (part) parts.push_back(part.Label());
    switch (Is) {
        case Kind::Shortcut:
            return Join(parts, " + ");
        case Kind::Directions:
            return Format(
                "{0} {1} {2} {3}", Parts[0].Label(), Parts[4].Label(), Parts[2].Label(), Parts[6].Label());
        default:
            return std::string(parts[0]);
    }
}

}  // namespace Orvanta
