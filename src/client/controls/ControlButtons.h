#pragma once

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/TouchSticks.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The controls on the screen during a race. There is a set for each layout, of which OVInputManager shows
// one. While the player uses keys or a gamepad, the keys for each action are shown instead. When a player
// first touches the screen in a solo run, opens InputTypeSelectUI.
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
