#pragma once

#include "core/Vector.h"
#include "data/tables/Table.h"

namespace Orvanta {

// What a hero can do at one level. The runner's stats of the same names start with these values.
struct HeroLevelData {
    int Level = Column("level");
    int ID = Column("id").In("Heroes");

    // to the next level
    float UpgradeCost = Column("upgrade_cost");  // gold
    int UpgradeCardCost = Column("upgrade_card_cost");

    float MaxHp = Column("max_hp");
    float MaxSpeed = Column("max_speed");
    float Endurance = Column("endurance");
    float WireShootingSpeed = Column("wire_shooting_speed");
    float WireStartMovingSpeed = Column("wire_start_moving_speed");
    float WireMovingAccel = Column("wire_moving_accel");
    float GroundMaxSpeed = Column("ground_max_speed");
    float AirMaxSpeed = Column("air_max_speed");
    float SlopeMaxSpeed = Column("slope_max_speed");
    float GroundFriction = Column("ground_friction");
    float AirFriction = Column("air_friction");
    float SlopeFriction = Column("slope_friction");
    float WallSlideFriction = Column("wall_slide_friction");
    float WallClimbFriction = Column("wall_climb_friction");
    float GravityRatio = Column("gravity_ratio");
    float GroundAccel = Column("ground_accel");
    float AirAccel = Column("air_accel");
    float SlideBrake = Column("slide_brake");
    float AirDeceleration = Column("air_deceleration");
    float GroundDeceleration = Column("ground_deceleration");
    float AirMaxSpeedLerpSpeed = Column("air_max_speed_lerp_speed");
    float GroundMaxSpeedLerpSpeed = Column("ground_max_speed_lerp_speed");
    float SlopeMaxSpeedLerpSpeed = Column("slope_max_speed_lerp_speed");

    float SkillMaxGauge = Column("skill_max_gauge");
    float SkillCost = Column("skill_cost");
    float SkillInitialGauge = Column("skill_initial_gauge");
    float SkillRecovery = Column("skill_recovery");
    float SkillRecoveryOnEnemyDead = Column("skill_recovery_on_enemy_dead");
    float ComboCooldown = Column("combo_cooldown");

    std::vector<float> WireBoostAngle = Column("wire_boost_angle").SplitAt('|');
    Vector3 WireBoostSpeed = Column("wire_boost_speed");
    std::vector<float> WireAccelerationAngle = Column("wire_acceleration_angle").SplitAt('|');
    float WireDecelerationSpeed = Column("wire_deceleration_speed");

    int GroggyBuffId = Column("groggy_buff_id").In("Buffs");
    float GroggyDuration = Column("groggy_duration");
    float RoomPerformance = Column("room_performance");  // in the lobby's room
    std::string SkillUpgradeDescriptionKey = Column("skill_upgrade_description").In(Texts);
    bool SkillUpgradeStar = Column("skill_upgrade_star").Default(false);  // a step for the skill
    float GroundToAirDelay = Column("ground_to_air_delay").Default(0);
};

namespace DataManager {

inline const Table<HeroLevelData, &HeroLevelData::ID, &HeroLevelData::Level> HeroesLevelData{
    "HeroesLevelData"};

// A level that the hero doesn't have reads as the highest.
const HeroLevelData* GetHeroLevelData(int heroId, int level);

}  // namespace DataManager
}  // namespace Orvanta
