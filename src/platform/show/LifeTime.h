#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Deactivates its object some time after the object was activated. For an effect from an InstancePool, this
// returns the effect to the pool.
class LifeTime final : public Component {
public:
    float Seconds = 0;  // in game time; 0 means forever

private:
    void OnEnabled() override { _age = 0; }
    void OnUpdate() override;

    float _age = 0;

    TEMPLATE_FIELDS(Seconds)
};

}  // namespace Orvanta
