#include "controls/OVInputManager.h"
#include "core/EnumNames.h"
#include "objects/templates/ComponentType.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Lets the player drag a button of the touch controls to another place, in the settings.
class DraggableConfigButton final : public Component, public HandlesDrag {
    void OnDrag(const Pointer& pointer) override {
        if (const auto button = EnumFromName<InGameButtons>(Object().Name()))
            OVInputManager::Instance().SetButtonPosition(
                *button, Widget(Object()).Position() + pointer.Delta);
    }
};
REGISTER_COMPONENT(DraggableConfigButton)

}  // namespace Orvanta
