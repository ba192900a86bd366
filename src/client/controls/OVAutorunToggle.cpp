#include "controls/OVInputManager.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Switches between the joystick layouts with and without autorun.
class OVAutorunToggle final : public Component, public HandlesClick {
    void OnPointerClick(const Pointer& /*pointer*/) override {
        OVInputManager& controls = OVInputManager::Instance();
        controls.SetInputType(
            controls.IsAutoRunning() ? OVInputType::JOYSTICK : OVInputType::JOYSTICK_AUTORUN);
    }
};
REGISTER_COMPONENT(OVAutorunToggle)

}  // namespace Orvanta
