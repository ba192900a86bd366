#include "controls/KeyName.h"

#include "controls/InputSystem.h"
#include "core/Log.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "presentation/InputPlayerActions.h"
#include "screens/Widgets.h"

namespace Orvanta {

REGISTER_COMPONENT(KeyName)

void KeyName::OnUpdate() {
    const InputDeviceKind device = PlayerInput().DeviceInUse;
    if (_shownDevice == device) return;
    _shownDevice = device;
    if (PlayerInput().IsTouchScreenInUse()) return Text(Object()).Set("");
    const InputPlayerActions actions;  // every InputPlayerActions has the same keys
    const InputAction* action = actions.Find(_action);
    if (!action) return ConsoleLog(LogLevel::Error, Format("KeyName: there is no action '{0}'", _action));
    // No action is bound to a mouse button, so players who use the mouse see the key of the keyboard.
    const bool isGamepad = device == InputDeviceKind::Gamepad;
    Text(Object()).Set(action->Label(isGamepad ? InputDeviceKind::Gamepad : InputDeviceKind::Keyboard));
}

}  // namespace Orvanta
