#include <algorithm>

#include "effects/status/BaseStatusEffect.h"

// They throw a runner off his way.

namespace Orvanta {

class AirborneEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity(Vector3::Up() * Parameter("target_airborne_speed"));
    }
};
REGISTER_STATUS_EFFECT(AirborneEffect, BuffType::Airborne)

// Away from what hit him; along the ground if that came from above, as most does. If it is where he is, he stops.
class KnockBackEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        Vector2 away = (Target().Object().Position() - Data().HitPosition).xy();
        if (Target().IsGrounded()) away.y = std::max(away.y, 0.f);
        SetVelocity(away.Normalized() * Parameter("target_knockback_speed"));
    }
};
REGISTER_STATUS_EFFECT(KnockBackEffect, BuffType::KnockBack)

}  // namespace Orvanta
