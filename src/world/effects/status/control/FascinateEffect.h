#pragma once

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Walks towards whoever fascinates him, the faster the further away.
class FascinateEffect final : public BaseStatusEffect {
public:
    void SetFascinatedSpeed(float speed) { _fascinatedSpeed = speed; }  // a second and cell of distance

private:
    void Begin() override;
    void Tick() override;
    void End() override { Target().Controllable = true; }

    float _fascinatedSpeed = 0;
};

}  // namespace Orvanta
