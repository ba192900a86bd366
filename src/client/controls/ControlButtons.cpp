#include "controls/ControlButtons.h"

#include "controls/OVInputManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ControlButtons)

void ControlButtons::OnCreated() {
    OVInputManager& controls = OVInputManager::Instance();
    (_inSettings ? controls.Config : controls.Hud) = &Object();
    controls.LayOut();
}

}  // namespace Orvanta
