#include "controls/InputTypeSelectUI.h"

#include "account/UserDataManager.h"
#include "controls/InputSystem.h"
#include "controls/OVInputManager.h"
#include "hosted/Analytics.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

REGISTER_COMPONENT(InputTypeSelectUI)

static bool IsTouched() {
    return PlayerInput().InHand == InputDeviceKind::Pointer;
}

Task<> InputTypeSelectUI::Choose() {
    InputTypeSelectUI* screen = UIManager::Instance().OpenUI<InputTypeSelectUI>();
    return screen ? Task<>(screen->_chosen) : Task<>();
}

// In a race only for who may touch the screen for the first time.
bool InputTypeSelectUI::IsNeeded() const {
    return GameSceneManager::NextSceneType() == SceneType::TITLE || !OVInputManager::Instance().IsChosen();
}

void InputTypeSelectUI::OnCreated() {
    _btnConfirm.Clicked().Add(*this, &InputTypeSelectUI::OnClickConfirm);
}

Task<> InputTypeSelectUI::OnOpen() {
    const auto stored = _layout.find(UserDataManager::Instance().GameOptionSaveData.InputType);
    if (stored != _layout.end()) stored->second.SetOnSilently(true);
    ShowHands();
    return {};
}

void InputTypeSelectUI::OnUpdate() {
    ShowHands();
}

void InputTypeSelectUI::ShowHands() {
    _layerTouch.SetActive(IsTouched());
    _layerKeys.SetActive(!IsTouched());
    Self().SetSetting("isTouched", IsTouched());
    Self().SetSetting("isGamepad", PlayerInput().InHand == InputDeviceKind::Gamepad);
}

void InputTypeSelectUI::OnClickConfirm() {
    for (const auto& [layout, toggle] : _layout) {
        if (!IsTouched() || !toggle.IsOn()) continue;
        Analytics::LogEvent(
            layout == OVInputType::JOYSTICK ? "ov_first_input_joystick" : "ov_first_input_direction_buttons");
        OVInputManager::Instance().SetInputType(layout);
    }
    UIManager::Instance().CloseUI<InputTypeSelectUI>();
    _chosen.Set();
}

// He isn't asked again, even if he only went back.
void InputTypeSelectUI::OnClose() {
    if (IsTouched()) OVInputManager::Instance().SetChosen();
}

}  // namespace Orvanta
