#pragma once

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Makes the target walk towards the owner of the buff; the greater the distance, the faster.
class FascinateEffect final : public BaseStatusEffect {
public:
    // Sets the target's speed in cells per second, for each cell of its distance from the owner of the buff.
    void SetFascinatedSpeed(float speed) { _fascinatedSpeed = speed; }

private:
    void Begin() override;
    void Tick() override;
    void End() override { Target().Controllable = true; }

    float _fascinatedSpeed = 0;
};

}  // namespace Orvanta
