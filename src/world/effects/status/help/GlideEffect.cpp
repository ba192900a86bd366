#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Falls slowly, until he rises or slides down a wall.
class GlideEffect final : public BaseStatusEffect {
    bool Expired() const override {
        return BaseStatusEffect::Expired() || Target().Velocity().y > 0.1f ||
               Target().MovementState == MovementStates::WallSliding;
    }
};
REGISTER_STATUS_EFFECT(GlideEffect, BuffType::Glide)

}  // namespace Orvanta
