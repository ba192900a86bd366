#pragma once

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Makes the target stand still and face the owner of the buff. After a call of SetFascinatedSpeed, the target
// walks towards the owner instead.
class FascinateEffect final : public BaseStatusEffect {
public:
    // Sets the speed per cell of distance between the target and the owner of the buff. So the farther away
    // the target is, the faster it walks.
    void SetFascinatedSpeed(float speed) { _fascinatedSpeed = speed; }

private:
    void Begin() override;
    void Tick() override;
    void End() override { Target().Controllable = true; }

    float _fascinatedSpeed = 0;
};

}  // namespace Orvanta
