#pragma once

#include "core/Vector.h"
#include "simulation/actor/Ability.h"

namespace Orvanta {

// The direction in which an actor looks.
class ObjectOrientation final : public Ability {
public:
    Vector3 ModelDirection;

    void SetInstantRotation(Vector3 direction);

private:
    void OnCreated() override;
    void EarlyProcessAbility() override;
};

}  // namespace Orvanta
