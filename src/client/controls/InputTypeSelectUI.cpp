/*
 * Preselects the saved layout when the screen opens and applies the selected one on confirmation.
 */
#include "controls/InputTypeSelectUI.h"

#include "account/UserDataManager.h"
#include "hosted/Analytics.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(InputTypeSelectUI)

void InputTypeSelectUI::OnCreated() {
    _btnConfirm.Clicked().Add(*this, &InputTypeSelectUI::OnClickConfirm);
}

Task<> InputTypeSelectUI::OnOpen() {
    const auto savedChoice = _layout.find(UserDataManager::Instance().GameOptionSaveData.InputType);
    // If the saved layout has no toggle here, the toggles stay as they are.
    if (savedChoice != _layout.end()) savedChoice->second.SetOnSilently(true);
    return {};
}

void InputTypeSelectUI::OnClickConfirm() {
    for (const auto& [layout, toggle] : _layout) {
        if (!toggle.IsOn()) continue;
        // Any layout except JOYSTICK is logged as direction buttons.
        const bool isJoystick = layout == OVInputType::JOYSTICK;
        Analytics::LogEvent(isJoystick ? "ov_first_input_joystick" : "ov_first_input_direction_buttons");
        OVInputManager::Instance().SetInputType(layout);
    }
    // Comes after SetInputType, because OnClose stores the layout that is current by then.
    UIManager::Instance().CloseUI<InputTypeSelectUI>();
}

}  // namespace Orvanta
