#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Tells a runner's model where the ground below the runner is, because the model draws a shadow there. In the
// air, the shadow shows where the runner will land.
class GroundShadow final : public Component {
    void OnLateUpdate() override;
};

}  // namespace Orvanta
