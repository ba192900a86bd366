#include "settings/InGameConfigUI.h"

#include "app/Desktop.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameConfigUI)

// Almost all settings of this screen are for the touch controls. Without a touch screen, players only need it
// to switch off autorun, which also affects keyboard and gamepad.
bool InGameConfigUI::HasUsefulSettings() {
    return HasTouchScreen() || OVInputManager::Instance().IsAutoRunning();
}

// Changes take effect at once, so that the player sees them. OnClose discards them unless they were saved.
void InGameConfigUI::OnCreated() {
    for (const auto& [inputType, toggle] : _layout)
        toggle.Changed().Add([inputType = inputType](bool isOn) {
            if (isOn) OVInputManager::Instance().SetInputType(inputType);
        });
    _buttonSizeScaler.Changed().Add(
        [](float scale) { OVInputManager::Instance().SetButtonSizeScale(scale); });
    _btnReset.Clicked().Add(*this, &InGameConfigUI::ResetToDefault);
    _btnSave.Clicked().Add(*this, &InGameConfigUI::Save);
    _btnCancel.Clicked().Add([] { UIManager::Instance().CloseUI<InGameConfigUI>(); });
}

Task<> InGameConfigUI::OnOpen() {
    OVInputManager& controls = OVInputManager::Instance();
    controls.SetInUse(false);  // the buttons are moved here, and mustn't control a runner
    _savedInputType = controls.CurrentInputType;
    _layout[controls.CurrentInputType].SetOnSilently(true);
    _buttonSizeScaler.SetValueSilently(controls.ButtonSizeScale);
    return {};
}

// Enables the touch controls, which OnOpen has disabled. Discards changes that the player hasn't saved.
void InGameConfigUI::OnClose() {
    OVInputManager::Instance().SetInUse(true);
    OVInputManager::Instance().SetInputType(_savedInputType);
    OVInputManager::Instance().PlaceButtonsOfAllLayouts();
}

void InGameConfigUI::ResetToDefault() {
    OVInputManager::Instance().ResetInput();
    _buttonSizeScaler.SetValue(1);
}

void InGameConfigUI::Save() {
    OVInputManager::Instance().Save();
    _savedInputType = OVInputManager::Instance().CurrentInputType;
    UIManager::Instance().CloseUI<InGameConfigUI>();
}

}  // namespace Orvanta
