#pragma once

#include "core/Vector.h"
#include "data/tables/Table.h"

namespace Orvanta {

// The stats of a hero at one level. They are the initial values of the runner's stats with the same names.
//
// Speeds are in cells per second. Accelerations and decelerations are the speed that is gained or lost per
// second.
struct HeroLevelData {
    int Level = Column("level").Counted();
    int ID = Column("id").In("Heroes");

    // Costs of the upgrade to the next level
    float UpgradeCost = Column("upgrade_cost");         // in super coins
    int UpgradeCardCost = Column("upgrade_card_cost");  // not used yet

    float MaxHp = Column("max_hp");
    float MaxSpeed = Column("max_speed");   // limit for swings, and for boosts by slopes
    float Endurance = Column("endurance");  // percent of the velocity that remains after a stumble
    float WireShootingSpeed = Column("wire_shooting_speed");         // the hook gains this speed in each tick
    float WireStartMovingSpeed = Column("wire_start_moving_speed");  // minimum speed of a swing
    float WireMovingAccel = Column("wire_moving_accel");             // acceleration of a swing
    float GroundMaxSpeed = Column("ground_max_speed");               // limit for running
    float AirMaxSpeed = Column("air_max_speed");
    float SlopeMaxSpeed = Column("slope_max_speed");
    float GroundFriction = Column("ground_friction");  // slows runners who don't steer
    float AirFriction = Column("air_friction");
    float SlopeFriction = Column("slope_friction");           // not used yet
    float WallSlideFriction = Column("wall_slide_friction");  // deceleration while sliding down a wall
    float WallClimbFriction = Column("wall_climb_friction");  // deceleration while rising along a wall
    float GravityRatio = Column("gravity_ratio");             // factor for the gravity in EnvConsts
    float GroundAccel = Column("ground_accel");
    float AirAccel = Column("air_accel");
    float SlideBrake = Column("slide_brake");                  // deceleration while parrying on the ground
    float AirDeceleration = Column("air_deceleration");        // while steering against the motion
    float GroundDeceleration = Column("ground_deceleration");  // while steering against the motion
    // Runners who are faster than their speed limit lose this much speed per second: in the air, on the
    // ground or on a slope.
    float AirMaxSpeedLerpSpeed = Column("air_max_speed_lerp_speed");
    float GroundMaxSpeedLerpSpeed = Column("ground_max_speed_lerp_speed");
    float SlopeMaxSpeedLerpSpeed = Column("slope_max_speed_lerp_speed");

    float SkillMaxGauge = Column("skill_max_gauge");
    float SkillCost = Column("skill_cost");
    float SkillInitialGauge = Column("skill_initial_gauge");
    float SkillRecovery = Column("skill_recovery");  // per second
    float SkillRecoveryOnEnemyDead = Column("skill_recovery_on_enemy_dead");
    float ComboCooldown = Column("combo_cooldown");  // seconds

    // Releasing the wire gives a boost if the angle of the swing is between the first two values, or between
    // the last two. At 0 degrees the hook is straight ahead of the runner, at 90 straight above.
    std::vector<float> WireBoostAngle = Column("wire_boost_angle").SplitAt('|').Values(4);
    Vector3 WireBoostSpeed = Column("wire_boost_speed");  // added by that boost
    // A swing accelerates by WireMovingAccel or, while its angle is between these two values, by
    // WireDecelerationSpeed. These angles don't depend on the running direction: at 0 degrees the runner is
    // to the right of the hook, at 90 straight below it, and at 180 to its left.
    std::vector<float> WireAccelerationAngle = Column("wire_acceleration_angle").SplitAt('|').Values(2);
    // Despite its name, this is an acceleration. Negative values make the swing slower.
    float WireDecelerationSpeed = Column("wire_deceleration_speed").Signed();

    int GroggyBuffId = Column("groggy_buff_id").In("Buffs");
    float GroggyDuration = Column("groggy_duration");    // seconds
    float RoomPerformance = Column("room_performance");  // added to the performance of the player's room
    std::string SkillUpgradeDescriptionKey = Column("skill_upgrade_description").In(Texts);
    bool SkillUpgradeStar = Column("skill_upgrade_star").Default(false);  // marks a larger improvement
    // For this many seconds after running over an edge, the runner can still jump as if from the ground.
    float GroundToAirDelay = Column("ground_to_air_delay").Default(0);
};

namespace DataManager {

inline const Table<HeroLevelData, &HeroLevelData::ID, &HeroLevelData::Level> HeroesLevelData{
    "HeroesLevelData"};

// Returns the row of a level. If the level has no row, returns that of the highest level. Null if there is no
// such hero.
const HeroLevelData* GetHeroLevelData(int heroId, int level);

}  // namespace DataManager
}  // namespace Orvanta
