#include "effects/status/BaseStatusEffect.h"
#include "simulation/actor/OVNetworkObjectController.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

// Down, and back on his feet with full health.
class GroggyEffect final : public BaseStatusEffect {
    void Begin() override {
        const float seconds = float(Data().EndTick - Runner().Tick()) / NetworkRunner::TicksPerSecond;
        const float most = StatsManager::GetStat(Target().GetPlayerRef(), StatType::MaxHp);
        _recoverHpSpeed = seconds > 0 ? most / seconds : 0;
        Target().CancelWire(false);
        SetVelocity({});
    }
    void FixedUpdateNetwork() override {
        BaseStatusEffect::FixedUpdateNetwork();
        Target().SetCurrentHp(Target().GetCurrentHp() + _recoverHpSpeed / NetworkRunner::TicksPerSecond);
    }
    void End() override {
        BackToNormal();
        auto* runner = dynamic_cast<OVNetworkObjectController*>(&Target());
        if (runner && runner->State != NetState::Dead) runner->ResetController();
        Target().SetMovementState(MovementStates::Idle);
    }

    float _recoverHpSpeed = 0;  // a second
};
REGISTER_STATUS_EFFECT(GroggyEffect, BuffType::Groggy)

}  // namespace Orvanta
