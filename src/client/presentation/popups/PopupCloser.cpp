#include "events/EventBus.h"
#include "screens/Menu.h"
#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// The area around a popup. A click there closes the popup, like the back key.
class PopupCloser final : public Component, public HandlesClick {
    void OnPointerClick(const Pointer& /*pointer*/) override { Post(MenuBackEvent{}); }
};
REGISTER_COMPONENT(PopupCloser)

}  // namespace Orvanta
