/*
 * Identifies a runner or NPC stat by a scoped enum value, which doesn't convert to an integer
 * without a cast.
 */
#pragma once

namespace Orvanta {

// The stats of a runner or an NPC. Buffs can change them.
enum class StatType {
    // Values count up from 0 in this order, so a new entry before GroundMaxSpeed would move it
    // from 6 to 7 and shift all later ones.
    MaxHp,
    MaxSpeed,
    Endurance,
    WireShootingSpeed,
    WireStartMovingSpeed,
    WireMovingAccel,
    GroundMaxSpeed,
    AirMaxSpeed,
    SlopeMaxSpeed,
    GroundFriction,
    AirFriction,
    SlopeFriction,
    WallSlideFriction,
    WallClimbFriction,
    GravityRatio,
    GroundAccel,
    AirAccel,
    SlideBrake,
    GroundDeceleration,
    AirDeceleration,
    AirMaxSpeedLerpSpeed,
    GroundMaxSpeedLerpSpeed,
    SlopeMaxSpeedLerpSpeed,
    Climbing,
    DecreaseDamagePercent,
    FallMaxSpeed,
    GroundToAirDelay,
    SkillGauge,
    SkillMaxGauge,
    SkillCost,
    SkillInitialGauge,
    SkillRecovery,
    SkillRecoveryOnEnemyDead,
    SkillComboCooldown,
    ParryInitialGauge,
    ParryMaxGauge,
    ParryCost,
    ParryRecovery,
    ParryCooldown,
};

}  // namespace Orvanta
