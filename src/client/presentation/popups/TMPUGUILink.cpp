#include "presentation/popups/WebViewUI.h"
#include "screens/Pointer.h"

namespace Orvanta {

// On a text, it makes the links in it work. Where one leads is shown before the player's browser goes there.
class TMPUGUILink final : public Component, public HearsClick {
    void OnPointerClick(const Pointer& pointer) override {
        const std::string address = Text(Object()).LinkAt(pointer.Position);
        if (!address.empty()) WebViewUI::Open(address);
    }
};
REGISTER_COMPONENT(TMPUGUILink)

}  // namespace Orvanta
