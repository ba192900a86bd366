#include "controls/OVInputManager.h"
#include "core/EnumNames.h"
#include "objects/templates/ComponentType.h"
#include "screens/Pointer.h"

namespace Orvanta {

// In the settings, lets the player drag a button of the touch controls to another place.
class DraggableConfigButton final : public Component, public HandlesDrag {
    void OnDrag(const Pointer& pointer) override {
        const auto button = EnumFromName<InGameButtons>(Object().Name());
        if (!button) return;
        const Vector2 newPosition = Widget(Object()).Position() + pointer.Delta;
        OVInputManager::Instance().SetButtonPosition(*button, newPosition);
    }
};
REGISTER_COMPONENT(DraggableConfigButton)

}  // namespace Orvanta
