#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// How all runners move. A runner's own level and buffs come on top: see HeroLevelData. Speeds are in cells a second.
struct SystemConstData {
    // Jumps. What "accel" adds, it adds in every tick while the jump lasts.
    float SingleJumpInitVerticalSpeed = Column("single_jump_init_vertical_speed");
    float SingleJumpInitHorizontalSpeed = Column("single_jump_init_horizontal_speed");
    float DoubleJumpInitVerticalSpeed = Column("double_jump_init_vertical_speed");
    float DoubleJumpInitHorizontalSpeed = Column("double_jump_init_horizontal_speed");
    float JumpVerticalAccel = Column("jump_vertical_accel");
    float JumpHorizontalAccel = Column("jump_horizontal_accel");
    float SingleJumpMaxDuration = Column("single_jump_max_duration");  // seconds
    float DoubleJumpMaxDuration = Column("double_jump_max_duration");
    int JumpMaxCount = Column("jump_max_count");  // until the next landing

    // Walls
    float WallJumpInitVerticalSpeed = Column("wall_jump_init_vertical_speed");
    float WallJumpInitHorizontalSpeed = Column("wall_jump_init_horizontal_speed");  // at least
    float WallJumpHorizontalMaxSpeed = Column("wall_jump_horizontal_max_speed");    // at most
    float WallJumpVerticalAccel = Column("wall_jump_vertical_accel");
    float WallJumpHorizontalAccel = Column("wall_jump_horizontal_accel");
    float WallClimbingMaxSpeed = Column("wall_climbing_max_speed");  // not used yet
    float WallSlideThreshold = Column("wall_slide_threshold");       // not used yet
    float GroundToWallSpeed = Column("ground_to_wall_speed");  // upwards at least, when running into a wall
    float WallToWallSpeedRatio = Column("wall_to_wall_speed_ratio");  // of a jump's speed goes on upwards

    // Running, stopping and sliding
    float RotationSpeed = Column("rotation_speed");                  // how fast they turn round to be seen
    float FrictionEffectiveness = Column("friction_effectiveness");  // not used yet
    float IdleHorizontalThreshold = Column("idle_horizontal_threshold");  // slower, they stop by themselves
    float HorizontalSpeedMin = Column("horizontal_speed_min");            // of those who steer
    float SlideBrakeRatio = Column("slide_brake_ratio");                  // not used yet
    float SlideBeginThreshold = Column("slide_begin_threshold");  // a parry at this speed counts as one
    float SlideEndThreshold = Column("slide_end_threshold");      // slower, a slide ends

    // Slopes and landings
    float SlopeAngle = Column("slope_angle");                     // degrees from which ground is a slope
    float SlopeBoostThreshold = Column("slope_boost_threshold");  // falling speed
    float SlopeBoostRatio = Column("slope_boost_ratio");  // of the falling speed goes on along the slope
    float FallBoostRatio = Column("fall_boost_ratio");    // not used yet
    float SlopeJumpRatio = Column("slope_jump_ratio");    // of the climbing speed goes into a jump
    // From this share of 2 * max_speed - ground_friction on, runners leave a trail, and roll.
    float TrailRatio = Column("trail_effect_ratio");
    float GroundRollMotionRatio = Column("ground_roll_motion_ratio");

    // Boosts
    float TimingBoostAdditionalSpeed = Column("timingboost_additional_speed");  // not used yet
    float BoostAdditionalSpeed = Column("boost_additional_speed");
    float InstantBoostDuration = Column("Instantboost_duration");  // seconds without gravity and steering
    float WindBoostAdditionalSpeed = Column("wind_boost_additional_speed");
    float BuffBoostAdditionalGroundMaxSpeed = Column("buffboost_additional_ground_max_speed");
    float BuffBoostAdditionalAirMaxSpeed = Column("buffboost_additional_air_max_speed");
    float BuffBoostAdditionalMaxSpeed = Column("buffboost_additional_max_speed");
    float BuffBoostGroundAccel = Column("buffboost_ground_accel");
    float BuffBoostAirAccel = Column("buffboost_air_accel");
    float BuffBoostDuration = Column("buffboost_duration");  // seconds

    // Fever time, once only two runners are left
    float FeverTimeDelay = Column("fever_time_delay");  // seconds
    float FeverTimeGroundMaxAdditionalSpeed = Column("fever_time_ground_max_additional_speed");
    float FeverTimeAirMaxAdditionalSpeed = Column("fever_time_air_max_additional_speed");
    float FeverTimeSlopeAdditionalSpeed = Column("fever_time_slope_max_additional_speed");
};

struct EnvConstData {
    float Gravity = Column("gravity");  // cells a second, gained in a second
    float FallMaxSpeed = Column("fall_max_speed");
};

// What helps a runner at this place of the race to catch up, once the next one ahead is far enough away.
struct RankBasedConstData {
    int Rank = Column("rank").Counted(2);
    float RankAdditionalGroundMaxSpeed = Column("rank_additional_ground_max_speed");
    float RankAdditionalAirMaxSpeed = Column("rank_additional_air_max_speed");
    float RankAdditionalSlopeMaxSpeed = Column("rank_additional_slope_max_speed");
    float LimitDistance = Column("limit_distance");  // cells to the next one ahead, from which it helps
};

namespace DataManager {

inline const NamedValues<SystemConstData> SystemConsts{"SystemConsts"};
inline const NamedValues<EnvConstData> EnvConsts{"EnvConsts"};
inline const Table<RankBasedConstData, &RankBasedConstData::Rank> RankBasedConsts{"RankBasedConsts"};

// The leader is 1.
inline const RankBasedConstData* GetRankBasedConst(int rank) {
    return rank < 1 ? nullptr : RankBasedConsts.Find(rank);
}

}  // namespace DataManager
}  // namespace Orvanta
