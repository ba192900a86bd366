#pragma once

#include "simulation/actor/Ability.h"

namespace Orvanta {

class OVNetworkCharacterController;

// Standing still or running. Part of the movement step, which calls it.
class ObjectMovement final : public Ability {
public:
    bool MovementForbidden = false;

    void HandleMovement();

private:
    float _idleThreshold = 0.05f;
    TEMPLATE_FIELDS(_idleThreshold)
};

}  // namespace Orvanta
