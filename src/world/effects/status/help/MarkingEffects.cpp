#include "effects/status/BaseStatusEffect.h"

// Status effects with little or no code of their own. They work through the stats of their buff, or through
// code elsewhere that checks for the buff.

namespace Orvanta {

class ClimbingEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(ClimbingEffect, BuffType::Climbing)

class RunningBootsEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(RunningBootsEffect, BuffType::RunningBoots)

class StatBuffEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(StatBuffEffect, BuffType::StatBuff)

class DecreaseDamagePercentEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(DecreaseDamagePercentEffect, BuffType::DecreaseDamagePercent)

class BlindEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(BlindEffect, BuffType::Blind)

class IgnoreNpcCollisionEffect final : public BaseStatusEffect {};
REGISTER_STATUS_EFFECT(IgnoreNpcCollisionEffect, BuffType::IgnoreNpcCollision)

class StealthEffects final : public BaseStatusEffect {
    bool ShouldMove() const override { return true; }
};
REGISTER_STATUS_EFFECT(StealthEffects, BuffType::Stealth)

// The base of effects that make their target let go of the wire.
class WireReleasingEffect : public BaseStatusEffect {
    void Begin() override { Target().CancelWire(); }
};

class SlowEffect final : public WireReleasingEffect {};
REGISTER_STATUS_EFFECT(SlowEffect, BuffType::Slow)

class WindBoostEffect final : public WireReleasingEffect {};
REGISTER_STATUS_EFFECT(WindBoostEffect, BuffType::WindBoost)

class JumpStationStatusEffect final : public WireReleasingEffect {};
REGISTER_STATUS_EFFECT(JumpStationStatusEffect, BuffType::JumpStation)

}  // namespace Orvanta
