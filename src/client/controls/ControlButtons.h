#pragma once

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/TouchSticks.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The controls on the screen during a race. Each layout has its own set of buttons, and OVInputManager shows
// the set of the current layout. While the player uses keys or a gamepad, a list of the keys replaces the
// buttons. When a player first touches the screen in a solo run, InputTypeSelectUI asks for the layout.
class ControlButtons final : public IBaseUI {
private:
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override;
    void OnUpdate() override;

    bool _inSettings = false;  // whether this copy is in the settings, where the player moves the buttons
    TEMPLATE_FIELDS(_inSettings)

    Ref<TouchAutoHideJoystick> _joystick;
    Ref<TouchAutoHideFourWayStick> _fourWayStick;
    Ref<OVDirectionButton> _directionButton;
    BIND(_joystick, _fourWayStick, _directionButton)
};

}  // namespace Orvanta
