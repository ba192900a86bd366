#include "controls/ControlButtons.h"

#include "controls/OVInputManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ControlButtons)

void ControlButtons::OnCreated() {
    OVInputManager::Instance().Hud = &Object();
    OVInputManager::Instance().LayOut();
}

}  // namespace Orvanta
