#pragma once

#include <optional>
#include <string>

#include "controls/Control.h"
#include "objects/Component.h"

namespace Orvanta {

// Shows on its item which key or button triggers an action on the device that the player uses: "Space" or
// "A". Shows nothing while the player touches the screen.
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
