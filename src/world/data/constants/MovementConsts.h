#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The values for the movement of runners that are the same for all heroes. Those that depend on the hero and
// its level are in HeroLevelData. Speeds are in cells per second.
struct SystemConstData {
    // Jumps. The values with "accel" are added to the speed in every tick of the jump's duration.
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
    // A wall jump pushes the runner away from the wall, as fast as the runner has moved up or down the wall.
    // The first value is the minimum speed of the push, the second one the maximum.
    float WallJumpInitHorizontalSpeed = Column("wall_jump_init_horizontal_speed");
    float WallJumpHorizontalMaxSpeed = Column("wall_jump_horizontal_max_speed");
    float WallJumpVerticalAccel = Column("wall_jump_vertical_accel");
    float WallJumpHorizontalAccel = Column("wall_jump_horizontal_accel");
    float WallClimbingMaxSpeed = Column("wall_climbing_max_speed");  // not used yet
    float WallSlideThreshold = Column("wall_slide_threshold");       // not used yet
    // The minimum upward speed of a runner who runs into a wall.
    float GroundToWallSpeed = Column("ground_to_wall_speed");
    // A runner who hits a wall while rising in the air keeps this share of the speed.
    float WallToWallSpeedRatio = Column("wall_to_wall_speed_ratio");

    // Running, stopping and sliding
    float RotationSpeed = Column("rotation_speed");                  // how fast the model turns round
    float FrictionEffectiveness = Column("friction_effectiveness");  // not used yet
    // A runner who doesn't steer stops when the speed falls below this value.
    float IdleHorizontalThreshold = Column("idle_horizontal_threshold");
    float HorizontalSpeedMin = Column("horizontal_speed_min");  // minimum while steering
    float SlideBrakeRatio = Column("slide_brake_ratio");        // not used yet
    // A runner who parries on the ground slides meanwhile, and gets slower.
    float SlideBeginThreshold = Column("slide_begin_threshold");  // the statistics ignore slower slides
    float SlideEndThreshold = Column("slide_end_threshold");      // below this speed, the runner stops

    // Slopes and landings
    float SlopeAngle = Column("slope_angle");                     // degrees; steeper ground is a slope
    float SlopeBoostThreshold = Column("slope_boost_threshold");  // falling speed above which a slope boosts
    float SlopeBoostRatio = Column("slope_boost_ratio");  // share of the falling speed kept along the slope
    float FallBoostRatio = Column("fall_boost_ratio");    // not used yet
    float SlopeJumpRatio = Column("slope_jump_ratio");  // share of the climbing speed that is added to a jump
    // Fast runners leave a trail, and roll when they land. The minimum speed for this is one of these ratios,
    // multiplied by a speed that FastMotionSpeed() computes from the runner's maximum speed.
    float TrailRatio = Column("trail_effect_ratio");
    float GroundRollMotionRatio = Column("ground_roll_motion_ratio");

    // Boosts
    float TimingBoostAdditionalSpeed = Column("timingboost_additional_speed");  // not used yet
    float BoostAdditionalSpeed = Column("boost_additional_speed");
    float InstantBoostDuration = Column("Instantboost_duration");  // seconds without gravity or steering
    float WindBoostAdditionalSpeed = Column("wind_boost_additional_speed");
    float BuffBoostAdditionalGroundMaxSpeed = Column("buffboost_additional_ground_max_speed");
    float BuffBoostAdditionalAirMaxSpeed = Column("buffboost_additional_air_max_speed");
    float BuffBoostAdditionalMaxSpeed = Column("buffboost_additional_max_speed");
    float BuffBoostGroundAccel = Column("buffboost_ground_accel");
    float BuffBoostAirAccel = Column("buffboost_air_accel");
    float BuffBoostDuration = Column("buffboost_duration");  // seconds

    // When only two runners of a battle run are left, fever time begins: their speed limits rise by the
    // values below. An astra shard raises the limits of the runner who takes it by the same values.
    float FeverTimeDelay = Column("fever_time_delay");  // seconds until the limits rise
    float FeverTimeGroundMaxAdditionalSpeed = Column("fever_time_ground_max_additional_speed");
    float FeverTimeAirMaxAdditionalSpeed = Column("fever_time_air_max_additional_speed");
    float FeverTimeSlopeAdditionalSpeed = Column("fever_time_slope_max_additional_speed");
};

struct EnvConstData {
    float Gravity = Column("gravity");  // cells per second, in each second
    float FallMaxSpeed = Column("fall_max_speed");
};

// Raises the speed limits of the runner with this rank while the runner one rank ahead is far away.
struct RankBasedConstData {
    int Rank = Column("rank").Counted(2);
    float RankAdditionalGroundMaxSpeed = Column("rank_additional_ground_max_speed");
    float RankAdditionalAirMaxSpeed = Column("rank_additional_air_max_speed");
    float RankAdditionalSlopeMaxSpeed = Column("rank_additional_slope_max_speed");
    float LimitDistance = Column("limit_distance");  // minimum distance to the next runner ahead, in cells
};

namespace DataManager {

inline const NamedValues<SystemConstData> SystemConsts{"SystemConsts"};
inline const NamedValues<EnvConstData> EnvConsts{"EnvConsts"};
inline const Table<RankBasedConstData, &RankBasedConstData::Rank> RankBasedConsts{"RankBasedConsts"};

// Returns null if runners with this rank get no bonus: the leader, whose rank is 1, and runners without a
// rank, for whom it is 0.
inline const RankBasedConstData* GetRankBasedConst(int rank) {
    return rank < 1 ? nullptr : RankBasedConsts.Find(rank);
}

}  // namespace DataManager
}  // namespace Orvanta
