#pragma once

namespace Orvanta {

// The types of buffs. The type determines what a buff does to a runner or an NPC.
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
