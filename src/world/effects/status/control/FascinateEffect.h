#pragma once

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Makes the target face the owner of the buff and walk towards the owner. By default, its speed is 0.
class FascinateEffect final : public BaseStatusEffect {
public:
    // The target walks faster if it is farther away. `speed` is in cells per second, for each cell of
    // distance from the owner of the buff.
    void SetFascinatedSpeed(float speed) { _fascinatedSpeed = speed; }

private:
    void Begin() override;
    void Tick() override;
    void End() override { Target().Controllable = true; }

    float _fascinatedSpeed = 0;
};

}  // namespace Orvanta
