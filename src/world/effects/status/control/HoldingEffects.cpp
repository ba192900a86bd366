#include "effects/status/BaseStatusEffect.h"

// Status effects that stop their target or block some of its actions. Whether the target can still be
// controlled is in the buff's table row.

namespace Orvanta {

class StunnedEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        SetVelocity({});
    }
};
REGISTER_STATUS_EFFECT(StunnedEffect, BuffType::Stun)

// The target can't use skills, items or parries. The code of these actions looks for the buff.
class SilenceEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        SetVelocity({});
    }
    void End() override { ResetCondition(); }
};
REGISTER_STATUS_EFFECT(SilenceEffect, BuffType::Silence)

// The target can't jump a second time in the air. The code of the jump looks for the buff.
class ShackleEffect final : public BaseStatusEffect {
    void Begin() override { KnockOffWire(); }
};
REGISTER_STATUS_EFFECT(ShackleEffect, BuffType::Shackle)

// Freezes the target where it is, even in the air.
class ElectricityEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOffWire();
        SetVelocity({});
        SetFrozen(true);
    }
    void End() override { SetFrozen(false); }
    void SetFrozen(bool isFrozen) {
        SetForcedMovement(Target(), isFrozen);
        Target().ActiveAnimator = !isFrozen;
    }
};
REGISTER_STATUS_EFFECT(ElectricityEffect, BuffType::Electricity)

}  // namespace Orvanta
