#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Passes the distance and the slope of the ground below a runner to the runner's model, which draws a shadow
// there. While the runner is in the air, the shadow shows where the runner will land.
class GroundShadow final : public Component {
    void OnLateUpdate() override;
};

}  // namespace Orvanta
