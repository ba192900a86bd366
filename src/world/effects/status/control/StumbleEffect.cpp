#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Takes away most of the target's speed.
class StumbleEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        Target().NetworkCC().Stumble();
    }
};
REGISTER_STATUS_EFFECT(StumbleEffect, BuffType::Stumble)

}  // namespace Orvanta
