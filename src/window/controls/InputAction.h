#pragma once

#include <functional>
#include <string>
#include <vector>

#include "controls/InputBinding.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "events/Callbacks.h"

namespace Orvanta {

class InputAction;
class InputSystem;

// Actions that are switched on and off together. A class lists them, one line each:
//
//     struct RunnerActions final : InputActionMap {
//         RunnerActions() : InputActionMap("Runner") {}
//
//         InputAction Move{this, "Move", {Directions{...}, "<Gamepad>/leftStick"}};
//         InputAction Jump{this, "Jump", {"<Keyboard>/space", "<Gamepad>/buttonSouth"}};
//         InputAction Again{this, "Again", {Shortcut{"<Keyboard>/leftShift", "<Keyboard>/r"}}};
//     };
//
// Each object of it is switched alone, and begins switched off.
class InputActionMap {
public:
    explicit InputActionMap(std::string name) : _name(std::move(name)) {}
    virtual ~InputActionMap();
    InputActionMap(const InputActionMap&) = delete;
    InputActionMap& operator=(const InputActionMap&) = delete;

    const std::string& Name() const { return _name; }
    const std::vector<InputAction*>& Actions() const { return _actions; }
    InputAction* Find(std::string_view action) const;

    void Enable();
    void Disable();  // cancels what is held
    bool Enabled() const { return _system; }

    // Lets only some bindings work: those of the gamepad, say. Empty, it lets all of them.
    std::function<bool(const InputBinding&)> Mask;

private:
    friend class InputAction;
    friend class InputSystem;

    bool Lets(const InputBinding& binding) const { return !Mask || Mask(binding); }

    std::string _name;
    std::vector<InputAction*> _actions;
    InputSystem* _system = nullptr;  // while it is enabled
};

// What handlers of an action are told.
struct InputContext {
    enum class Phase { Started, Performed, Canceled };

    InputAction& Action;
    Phase Is;
    Vector2 Value;
};

// Something that the player can do, whatever it's bound to.
class InputAction final : public Referable {
public:
    InputAction(InputActionMap* map, std::string name, std::initializer_list<InputBinding> bindings = {});

    // A button starts and performs when it goes down, and is canceled when it comes up. A direction starts when it
    // leaves zero, performs with every change, and is canceled when it is back.
    Callbacks<const InputContext&> Started, Performed, Canceled;

    bool IsPressed() const { return _underway; }
    bool WasPressed() const;                  // since the last frame, even if it is up again
    bool WasReleased() const;                 // since the last frame
    Vector2 Value() const { return _value; }  // of a button in x: 0 or 1

    const std::string& Name() const { return _name; }
    InputActionMap& Map() const { return *_map; }
    const std::vector<InputBinding>& Bindings() const { return _bindings; }
    // What to press, for a hint on the screen; empty if there is nothing on such a device.
    std::string Label(InputDeviceKind device) const;

private:
    friend class InputActionMap;
    friend class InputSystem;

    void Change(Vector2 value);

    InputActionMap* _map;
    std::string _name;
    std::vector<InputBinding> _bindings;
    bool _hasDirection;
    bool _underway = false;
    bool _waitsForRelease = false;  // its button was down when it was enabled
    Vector2 _value;
    int64_t _pressedIn = -1, _releasedIn = -1;  // updates of the system
};

}  // namespace Orvanta
