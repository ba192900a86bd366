#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Slows the target down. The target's stat Endurance is the percentage of the speed that remains.
class StumbleEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        Target().NetworkCC().Stumble();
    }
};
REGISTER_STATUS_EFFECT(StumbleEffect, BuffType::Stumble)

}  // namespace Orvanta
