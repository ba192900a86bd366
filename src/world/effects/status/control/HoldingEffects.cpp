#include "effects/status/BaseStatusEffect.h"

// Status effects that hold their target back. Whether the target can still be controlled is in the buff's
// table row.

namespace Orvanta {

class StunnedEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity({});
    }
};
REGISTER_STATUS_EFFECT(StunnedEffect, BuffType::Stun)

// The target can't use skills, items or parries. The code for these checks for the buff.
class SilenceEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity({});
    }
    void End() override { BackToNormal(); }
};
REGISTER_STATUS_EFFECT(SilenceEffect, BuffType::Silence)

// The target can't jump a second time in the air. The code for jumps checks for the buff.
class ShackleEffect final : public BaseStatusEffect {
    void Begin() override { KnockOff(); }
};
REGISTER_STATUS_EFFECT(ShackleEffect, BuffType::Shackle)

// Freezes the target where it is, even in the air.
class ElectricityEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity({});
        Hold(true);
    }
    void End() override { Hold(false); }
    void Hold(bool on) {
        SetForced(Target(), on);
        Target().ActiveAnimator = !on;
    }
};
REGISTER_STATUS_EFFECT(ElectricityEffect, BuffType::Electricity)

}  // namespace Orvanta
