#pragma once

#include <optional>
#include <string>

#include "controls/Control.h"
#include "objects/Component.h"

namespace Orvanta {

// Says on its item what to press for an action, on whatever the player has in hand: "Space", "A". Nothing for who touches the
// screen.
//
//     Game.components: [{ type: "KeyName", action: "Jump" }]
class KeyName final : public Component {
private:
    void OnUpdate() override;

    std::string _action;
    TEMPLATE_FIELDS(_action)

    std::optional<InputDeviceKind> _inHand;  // when it was said
};

}  // namespace Orvanta
