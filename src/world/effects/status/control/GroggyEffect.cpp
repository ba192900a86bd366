#include "effects/status/BaseStatusEffect.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// Stops a runner who has lost all health. The runner recovers meanwhile, and goes on with full health.
class GroggyEffect final : public BaseStatusEffect {
    void Begin() override {
        const float duration = -SecondsSince(Data().EndTick);  // the end is still ahead
        const float maxHp = Target().Stats().GetValue(StatType::MaxHp);
        _recoverHpSpeed = duration > 0 ? maxHp / duration : 0;
        Target().CancelWire();
        SetVelocity({});
    }
    void FixedUpdateNetwork() override {
        BaseStatusEffect::FixedUpdateNetwork();
        Target().CurrentHp = Target().CurrentHp + _recoverHpSpeed / NetworkRunner::TicksPerSecond;
    }
    void End() override {
        ResetCondition();
        if (Target().State != NetState::Dead) Target().State = NetState::Active;
        Target().MovementState = MovementStates::Idle;
    }

    float _recoverHpSpeed = 0;  // health per second
};
REGISTER_STATUS_EFFECT(GroggyEffect, BuffType::Groggy)

}  // namespace Orvanta
