#pragma once

namespace Orvanta {

// The kinds of buffs. Each has its own effect on a runner.
enum class BuffType {
    Stumble,
    Stun,
    Shield,
    Pulling,
    KnockBack,
    SuperArmor,
    Electricity,
    Slow,
    Airborne,
    WindBoost,
    SpeedShield,
    CountShield,
    JumpStation,
    Fascinate,
    Stealth,
    SlimeShield,
    Groggy,
    Parry,
    Invincible,
    Glide,
    Silence,
    Shackle,
    Blind,
    IgnoreNpcCollision,
    Climbing,
    RunningBoots,
    DecreaseDamagePercent,
    HealingLostHpPercent,
    SelfResurrection,
    StatBuff,
    VezeActiveBuff,
};

}  // namespace Orvanta
