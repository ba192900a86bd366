#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Passes the position of the ground to a runner's model, which draws the shadow there. In the air, the shadow
// shows where the runner will land.
class GroundShadow final : public Component {
    void OnLateUpdate() override;
};

}  // namespace Orvanta
