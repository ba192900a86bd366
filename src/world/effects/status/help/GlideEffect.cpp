#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Falls slowly, until he rises or slides down a wall.
class GlideEffect final : public BaseStatusEffect {
    bool Expired() const override {
        const OVNetworkCharacterController* mover = Target().NetworkCC();
        return BaseStatusEffect::Expired() || (mover && mover->Velocity->y > 0.1f) ||
               Target().GetMovementState() == MovementStates::WallSliding;
    }
};
REGISTER_STATUS_EFFECT(GlideEffect, BuffType::Glide)

}  // namespace Orvanta
