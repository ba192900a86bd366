#pragma once

#include "simulation/actor/Ability.h"

namespace Orvanta {

class OVNetworkCharacterController;

// Updates the movement state of a runner who stands, runs, turns or has landed. HandleMovement is called in
// each movement step.
class ObjectMovement final : public Ability {
public:
    bool MovementForbidden = false;  // if true, HandleMovement clears the input direction

    void HandleMovement();

private:
    float _idleThreshold = 0.05f;
    TEMPLATE_FIELDS(_idleThreshold)
};

}  // namespace Orvanta
