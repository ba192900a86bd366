#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/TouchSticks.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// Finds the control on the screen that steers the runner, if there is one.
class SteeringUITarget final : public UITarget {
    Widget GetUIElement() const override {
        const OVInputManager& controls = OVInputManager::Instance();
        const View* steering = nullptr;
        if (controls.CurrentInputType == OVInputType::JOYSTICK) steering = controls.GetJoystick();
        if (controls.CurrentInputType == OVInputType::DIRECTION_BUTTONS)
            steering = controls.GetDirectionButton();
        return steering ? steering->Self() : Widget();
    }
};
REGISTER_COMPONENT(SteeringUITarget)

}  // namespace Orvanta
