#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Costs most of the speed.
class StumbleEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        Target().NetworkCC().Stumble();
    }
};
REGISTER_STATUS_EFFECT(StumbleEffect, BuffType::Stumble)

}  // namespace Orvanta
