#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Tells the model of a runner where the ground below him is, for his shadow: in the air it shows where he will land.
class GroundShadow final : public Component {
    void OnLateUpdate() override;
};

}  // namespace Orvanta
