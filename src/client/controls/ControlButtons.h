#pragma once

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/TouchSticks.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The controls on the screen during a race: a set for each layout, of which OVInputManager shows one. Those who play with
// keys or a gamepad see what to press instead. Who touches the screen for the first time is asked to choose a set.
class ControlButtons final : public IBaseUI {
private:
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override;
    void OnUpdate() override;

    bool _inSettings = false;  // where the player moves them
    TEMPLATE_FIELDS(_inSettings)

    Ref<TouchAutoHideJoystick> _joystick;
    Ref<TouchAutoHideFourWayStick> _fourWayStick;
    Ref<OVDirectionButton> _directionButton;
    BIND(_joystick, _fourWayStick, _directionButton)
};

}  // namespace Orvanta
