#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// The target falls slowly. Ends early if the target rises or slides along a wall.
class GlideEffect final : public BaseStatusEffect {
    bool Expired() const override {
        if (BaseStatusEffect::Expired()) return true;
        const bool isRising = Target().Velocity().y > 0.1f;
        const bool isOnWall = Target().MovementState == MovementStates::WallSliding;
        return isRising || isOnWall;
    }
};
REGISTER_STATUS_EFFECT(GlideEffect, BuffType::Glide)

}  // namespace Orvanta
