#pragma once

#include <map>

#include "controls/OVInputManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Asks players who touch the screen for the first time whether they want to steer with buttons or a joystick.
class InputTypeSelectUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    bool IsNeeded() const override { return !OVInputManager::Instance().HasChosenInputType(); }
    void OnCreated() override;
    Task<> OnOpen() override;
    // Stores the current layout as the player's choice, even if the player closes this screen without
    // confirming.
    void OnClose() override { OVInputManager::Instance().SaveChosenInputType(); }
    void OnClickConfirm();

    std::map<OVInputType, Toggle> _layout;
    Button _btnConfirm;
    BIND(_layout, _btnConfirm)
};

}  // namespace Orvanta
