#pragma once

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/TouchSticks.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The controls on the screen during a race. There is a set of buttons for each layout, of which
// OVInputManager shows one. While the player uses keys or a gamepad, a list of the keys replaces the buttons.
// The first time that a player touches the screen in a solo run, this screen opens InputTypeSelectUI.
class ControlButtons final : public IBaseUI {
private:
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override;
    void OnUpdate() override;

    bool _inSettings = false;  // the copy in the settings, where the player moves the buttons
    TEMPLATE_FIELDS(_inSettings)

    Ref<TouchAutoHideJoystick> _joystick;
    Ref<TouchAutoHideFourWayStick> _fourWayStick;
    Ref<OVDirectionButton> _directionButton;
    BIND(_joystick, _fourWayStick, _directionButton)
};

}  // namespace Orvanta
