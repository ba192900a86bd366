#pragma once

#include "controls/OVDirectionButton.h"
#include "controls/TouchSticks.h"

namespace Orvanta {

// The controls on the screen during a race: a set for each layout, of which OVInputManager shows one.
class ControlButtons final : public Screen {
private:
    void OnCreated() override;

    bool _inSettings = false;  // where the player moves them
    TEMPLATE_FIELDS(_inSettings)

    Ref<TouchAutoHideJoystick> _joystick;
    Ref<TouchAutoHideFourWayStick> _fourWayStick;
    Ref<OVDirectionButton> _directionButton;
    BIND(_joystick, _fourWayStick, _directionButton)
};

}  // namespace Orvanta
