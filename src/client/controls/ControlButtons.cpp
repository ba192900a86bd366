#include "controls/ControlButtons.h"

#include "controls/InputSystem.h"

namespace Orvanta {

REGISTER_COMPONENT(ControlButtons)

void ControlButtons::OnCreated() {
    OVInputManager& controls = OVInputManager::Instance();
    (_inSettings ? controls.Config : controls.Hud) = &Object();
    controls.LayOut();
}

void ControlButtons::OnUpdate() {
    const InputDeviceKind now = PlayerInput().InHand;
    if (_inSettings || std::exchange(_inHand, now) == now) return;
    OVInputManager::Instance().SetTouched(now == InputDeviceKind::Pointer);
    NameKeys();
}

void ControlButtons::NameKeys() {
    const std::pair<InGameButtons, const InputAction*> buttons[] = {{InGameButtons::Jump, &_actions.Jump},
        {InGameButtons::Wire, &_actions.Wire}, {InGameButtons::ParryButtonUI, &_actions.Slide},
        {InGameButtons::Skill1ButtonUI, &_actions.Skill1}, {InGameButtons::ItemButtonUI, &_actions.Item}};
    const bool hasGamepad = _inHand == InputDeviceKind::Gamepad;
    for (const auto& [button, action] : buttons)
        _bindingKeys[button].Set(
            action->Label(hasGamepad ? InputDeviceKind::Gamepad : InputDeviceKind::Keyboard));
}

}  // namespace Orvanta
