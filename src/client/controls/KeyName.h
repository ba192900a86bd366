#pragma once

#include <optional>
#include <string>

#include "controls/Control.h"
#include "objects/Component.h"

namespace Orvanta {

// Sets the text of its QML item to the key or button that triggers an action on the device in use, such as
// "Space" or "A". The text is empty while the player uses the touch screen.
//
//     Game.components: [{ type: "KeyName", action: "Jump" }]
class KeyName final : public Component {
private:
    void OnUpdate() override;

    std::string _action;
    TEMPLATE_FIELDS(_action)

    std::optional<InputDeviceKind> _shownDevice;  // the device for which the text was set
};

}  // namespace Orvanta
