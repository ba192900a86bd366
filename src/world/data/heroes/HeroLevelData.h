#pragma once

#include "core/Vector.h"
#include "data/tables/Table.h"

namespace Orvanta {

// What a hero can do at one level. The runner's stats of the same names start with these values.
//
// Speeds are in cells a second; what accelerates or brakes is a speed gained or lost in a second.
struct HeroLevelData {
    int Level = Column("level").Counted();
    int ID = Column("id").In("Heroes");

    // to the next level
    float UpgradeCost = Column("upgrade_cost");         // super coins
    int UpgradeCardCost = Column("upgrade_card_cost");  // not used yet

    float MaxHp = Column("max_hp");
    float MaxSpeed = Column("max_speed");                     // where swings, slopes and boosts end
    float Endurance = Column("endurance");                    // percent of the velocity that a stumble leaves
    float WireShootingSpeed = Column("wire_shooting_speed");  // of the hook, more in each tick
    float WireStartMovingSpeed = Column("wire_start_moving_speed");  // of a swing, at least
    float WireMovingAccel = Column("wire_moving_accel");             // of a swing
    float GroundMaxSpeed = Column("ground_max_speed");               // where running ends
    float AirMaxSpeed = Column("air_max_speed");
    float SlopeMaxSpeed = Column("slope_max_speed");
    float GroundFriction = Column("ground_friction");  // slows those who don't steer
    float AirFriction = Column("air_friction");
    float SlopeFriction = Column("slope_friction");           // not used yet
    float WallSlideFriction = Column("wall_slide_friction");  // brakes falling along a wall, and rising:
    float WallClimbFriction = Column("wall_climb_friction");
    float GravityRatio = Column("gravity_ratio");  // of the gravity in EnvConsts
    float GroundAccel = Column("ground_accel");
    float AirAccel = Column("air_accel");
    float SlideBrake = Column("slide_brake");                  // while parrying on the ground
    float AirDeceleration = Column("air_deceleration");        // against the motion
    float GroundDeceleration = Column("ground_deceleration");  // against the motion
    // How fast runners come down to each of the limits, when something has made them faster.
    float AirMaxSpeedLerpSpeed = Column("air_max_speed_lerp_speed");
    float GroundMaxSpeedLerpSpeed = Column("ground_max_speed_lerp_speed");
    float SlopeMaxSpeedLerpSpeed = Column("slope_max_speed_lerp_speed");

    float SkillMaxGauge = Column("skill_max_gauge");
    float SkillCost = Column("skill_cost");
    float SkillInitialGauge = Column("skill_initial_gauge");
    float SkillRecovery = Column("skill_recovery");  // a second
    float SkillRecoveryOnEnemyDead = Column("skill_recovery_on_enemy_dead");
    float ComboCooldown = Column("combo_cooldown");  // seconds

    // Where a swing can be left with a boost: between the first two angles, and between the others. 0 is with the wire
    // level behind the runner, 90 straight below the hook.
    std::vector<float> WireBoostAngle = Column("wire_boost_angle").SplitAt('|').Values(4);
    Vector3 WireBoostSpeed = Column("wire_boost_speed");  // what it adds
    // Between these two the swing accelerates by the next value instead of wire_moving_accel.
    std::vector<float> WireAccelerationAngle = Column("wire_acceleration_angle").SplitAt('|').Values(2);
    float WireDecelerationSpeed = Column("wire_deceleration_speed").Signed();

    int GroggyBuffId = Column("groggy_buff_id").In("Buffs");
    float GroggyDuration = Column("groggy_duration");    // seconds
    float RoomPerformance = Column("room_performance");  // in the lobby's room
    std::string SkillUpgradeDescriptionKey = Column("skill_upgrade_description").In(Texts);
    bool SkillUpgradeStar = Column("skill_upgrade_star").Default(false);  // a step for the skill
    // For so many seconds after an edge they can still jump as if they stood on it.
    float GroundToAirDelay = Column("ground_to_air_delay").Default(0);
};

namespace DataManager {

inline const Table<HeroLevelData, &HeroLevelData::ID, &HeroLevelData::Level> HeroesLevelData{
    "HeroesLevelData"};

// A level that the hero doesn't have reads as the highest.
const HeroLevelData* GetHeroLevelData(int heroId, int level);

}  // namespace DataManager
}  // namespace Orvanta
