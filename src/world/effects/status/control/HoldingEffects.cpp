#include "effects/status/BaseStatusEffect.h"

// They stop a runner where he is. Whether he can do anything meanwhile is said by their buffs.

namespace Orvanta {

class StunnedEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity({});
    }
};
REGISTER_STATUS_EFFECT(StunnedEffect, BuffType::Stun)

// No skill, item or parry.
class SilenceEffect final : public BaseStatusEffect {
    void Begin() override {
        KnockOff();
        SetVelocity({});
    }
    void End() override { BackToNormal(); }
};
REGISTER_STATUS_EFFECT(SilenceEffect, BuffType::Silence)

// No second jump.
class ShackleEffect final : public BaseStatusEffect {
    void Begin() override { KnockOff(); }
};
REGISTER_STATUS_EFFECT(ShackleEffect, BuffType::Shackle)

// Hangs stiffly in the air.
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
