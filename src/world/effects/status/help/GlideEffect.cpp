#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// The target falls slowly. Ends early if the target rises or slides along a wall.
class GlideEffect final : public BaseStatusEffect {
    bool Expired() const override {
        return BaseStatusEffect::Expired() || Target().Velocity().y > 0.1f ||
               Target().MovementState == MovementStates::WallSliding;
    }
};
REGISTER_STATUS_EFFECT(GlideEffect, BuffType::Glide)

}  // namespace Orvanta
