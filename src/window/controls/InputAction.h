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

// A group of actions that are enabled and disabled together. A class lists them, one line each:
//
//     struct RunnerActions final : InputActionMap {
//         RunnerActions() : InputActionMap("Runner") {}
//
//         InputAction Move{this, "Move", {Directions{...}, "<Gamepad>/leftStick"}};
//         InputAction Jump{this, "Jump", {"<Keyboard>/space", "<Gamepad>/buttonSouth"}};
//         InputAction Again{this, "Again", {Shortcut{"<Keyboard>/leftShift", "<Keyboard>/r"}}};
//     };
//
// Each object of such a class is enabled separately. At first it is disabled.
class InputActionMap {
public:
    explicit InputActionMap(std::string name) : _name(std::move(name)) {}
    virtual ~InputActionMap();
    InputActionMap(const InputActionMap&) = delete;
    InputActionMap& operator=(const InputActionMap&) = delete;

    const std::string& Name() const { return _name; }
    const std::vector<InputAction*>& Actions() const { return _actions; }
    InputAction* Find(std::string_view actionName) const;  // returns null if there is no such action

    void Enable();
    void Disable();  // cancels the actions that are in progress
    bool Enabled() const { return _system; }

    // Returns whether a binding may trigger its action. For example, a mask can allow only the bindings of
    // the gamepad. Without a mask, all bindings work.
    std::function<bool(const InputBinding&)> Mask;

private:
    friend class InputAction;
    friend class InputSystem;

    bool IsBindingAllowed(const InputBinding& binding) const { return !Mask || Mask(binding); }

    std::string _name;
    std::vector<InputAction*> _actions;
    InputSystem* _system = nullptr;  // null while the map is disabled
};

// The argument of an action's callbacks.
struct InputContext {
    enum class Phase { Started, Performed, Canceled };

    InputAction& Action;
    Phase CurrentPhase;
    Vector2 Value;
};

// Something that the player can do, such as a jump. Its bindings define which controls trigger it.
class InputAction final : public Referable {
public:
    InputAction(InputActionMap* map, std::string name, std::initializer_list<InputBinding> bindings = {});

    // An action that is bound to buttons calls Started and Performed when one of the buttons is pressed, and
    // Canceled when all are released. An action that is bound to sticks or Directions calls Started when its
    // value leaves zero, Performed at each change, and Canceled when the value returns to zero.
    Callbacks<const InputContext&> Started, Performed, Canceled;

    bool IsPressed() const { return _isPressed; }
    bool WasPressed() const;   // whether the action has started in this frame, even if it has already ended
    bool WasReleased() const;  // whether the action has ended in this frame
    // For an action that is bound to buttons, returns (1, 0) while a button is pressed, otherwise (0, 0). For
    // other actions, returns the value of the stick, the position or the Directions.
    Vector2 Value() const { return _value; }

    const std::string& Name() const { return _name; }
    InputActionMap& Map() const { return *_map; }
    const std::vector<InputBinding>& Bindings() const { return _bindings; }
    // Returns what to press on a device, for hints on the screen: "Space". Empty if the action has no
    // binding for the device.
    std::string Label(InputDeviceKind device) const;

private:
    friend class InputActionMap;
    friend class InputSystem;

    void SetValue(Vector2 value);
    void Perform(Vector2 value);
    void Cancel();

    InputActionMap* _map;
    std::string _name;
    std::vector<InputBinding> _bindings;
    bool _hasDirection;
    bool _isPressed = false;
    // True if a button was already held when the InputActionMap was enabled. The action ignores such a button
    // until it is released.
    bool _ignoresHeldButton = false;
    Vector2 _value;
    int64_t _pressedFrame = -1, _releasedFrame = -1;  // frame numbers of the InputSystem
};

}  // namespace Orvanta
