#include <algorithm>

#include "effects/status/BaseStatusEffect.h"

// Status effects that throw their target up or back.

namespace Orvanta {

class AirborneEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        SetVelocity(Vector3::Up() * Parameter("target_airborne_speed"));
    }
};
REGISTER_STATUS_EFFECT(AirborneEffect, BuffType::Airborne)

// Throws the target away from the place of the hit. A target on the ground that was hit from above is thrown
// along the ground.
class KnockBackEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        Vector2 away = (Target().Object().Position() - Data().HitPosition).xy();
        if (Target().IsGrounded()) away.y = std::max(away.y, 0.f);
        SetVelocity(away.Normalized() * Parameter("target_knockback_speed"));
    }
};
REGISTER_STATUS_EFFECT(KnockBackEffect, BuffType::KnockBack)

}  // namespace Orvanta
