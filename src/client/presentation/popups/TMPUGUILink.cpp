#include "presentation/popups/WebViewUI.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Makes the links in a text clickable. A click shows the address of the page, which the player can then open
// in the browser.
class TMPUGUILink final : public Component, public HandlesClick {
    void OnPointerClick(const Pointer& pointer) override {
        const std::string address = Text(Object()).LinkAt(pointer.Position);
        if (!address.empty()) WebViewUI::Open(address);
    }
};
REGISTER_COMPONENT(TMPUGUILink)

}  // namespace Orvanta
