#include "settings/InGameConfigUI.h"

#include "app/Desktop.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameConfigUI)

// This screen is for the touch controls. Without a touch screen, players only need it to switch off autorun,
// which also affects keyboard and gamepad.
bool InGameConfigUI::IsUseful() {
    return HasTouchScreen() || OVInputManager::Instance().IsAutoRunning();
}

// Changes take effect at once, so that the player sees them. OnClose discards them unless they were saved.
void InGameConfigUI::OnCreated() {
    for (const auto& [layout, toggle] : _layout)
        toggle.Changed().Add([layout = layout](bool isOn) {
            if (isOn) OVInputManager::Instance().SetInputType(layout);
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
    _savedLayout = controls.CurrentInputType;
    _layout[controls.CurrentInputType].SetOnSilently(true);
    _buttonSizeScaler.SetValueSilently(controls.ButtonSizeScale);
    return {};
}

// Makes the touch controls usable again, which OnOpen has disabled. Discards changes that the player hasn't
// saved.
void InGameConfigUI::OnClose() {
    OVInputManager::Instance().SetInUse(true);
    OVInputManager::Instance().SetInputType(_savedLayout);
    OVInputManager::Instance().PlaceButtonsOfAllLayouts();
}

void InGameConfigUI::ResetToDefault() {
    OVInputManager::Instance().ResetInput();
    _buttonSizeScaler.SetValue(1);
}

void InGameConfigUI::Save() {
    OVInputManager::Instance().Save();
    _savedLayout = OVInputManager::Instance().CurrentInputType;
    UIManager::Instance().CloseUI<InGameConfigUI>();
}

}  // namespace Orvanta
