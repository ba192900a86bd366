#pragma once

namespace Orvanta {

// How a runner moves. Heroes take these from their stats and the tables of constants (AgentData.cpp); a template
// can set them for others.
struct MovementTuning {
    // speeds, in cells a second
    float MaxSpeed = 10;  // where swings, slopes and boosts end
    float GroundMaxSpeed = 15;
    float AirMaxSpeed = 15;
    float SlopeMaxSpeed = 15;
    float GroundMaxSpeedLerpSpeed = 1;  // how much of what is above is lost in a second
    float AirMaxSpeedLerpSpeed = 1;
    float SlopeMaxSpeedLerpSpeed = 1;
    float GroundAccel = 10;
    float AirAccel = 10;
    float GroundDeceleration = 40;  // against the motion
    float AirDeceleration = 40;
    float GroundFriction = 0;
    float AirFriction = 0;
    float SlopeFriction = 0;
    float IdleHorizontalThreshold = 3;  // slower, who wants nothing stops
    float HorizontalSpeedMin = 0.1f;
    float RotationSpeed = 100;
    float Endurance = 50;  // percent of the velocity that a stumble leaves

    // falling
    float Gravity = 20;
    float OriginalGravity = 20;
    float GravityRatio = 1;
    float FallMaxSpeed = 10;

    // jumps; "accel" is added in every tick while the jump lasts
    float SingleJumpInitVerticalSpeed = 10;
    float SingleJumpInitHorizontalSpeed = 0;
    float DoubleJumpInitVerticalSpeed = 10;
    float DoubleJumpInitHorizontalSpeed = 0;
    float JumpVerticalAccel = 10;
    float JumpHorizontalAccel = 0;
    float SingleJumpMaxDuration = 1;
    float DoubleJumpMaxDuration = 0.5f;
    int JumpMaxCount = 2;
    float GroundToAirDelay = 0;  // seconds in which a runner off the ground still jumps as if on it
    float DoubleJumpDelay = 0;

    // walls
    float WallJumpInitVerticalSpeed = 10;
    float WallJumpInitHorizontalSpeed = 10;
    float WallJumpHorizontalMaxSpeed = 8;
    float WallJumpVerticalAccel = 10;
    float WallJumpHorizontalAccel = 10;
    float WallSlidingMaxSpeed = -5;
    float WallSlideFriction = 0;
    float WallClimbFriction = 0;
    float GroundToWallSpeed = 8;
    float WallToWallSpeedRatio = 1;
    bool Climbing = false;  // holds his height

    // the slide while parrying
    float SlideBrake = 0;
    float SlideBeginThreshold = 5;
    float SlideEndThreshold = 3;

    // slopes and landings
    float SlopeAngle = 20;  // degrees from which ground is a slope
    float SlopeBoostThreshold = 0;
    float SlopeBoostRatio = 0.5f;
    float TrailRatio = 0.5f;
    float GroundRollMotionRatio = 0.5f;

    // boosts
    float BoostAdditionalSpeed = 0.5f;
    float WindBoostAdditionalSpeed = 0.5f;
    float InstantBoostDuration = 1;
    float BuffBoostAdditionalMaxSpeed = 0.5f;
    float BuffBoostAdditionalGroundMaxSpeed = 0.5f;
    float BuffBoostAdditionalAirMaxSpeed = 0.5f;
    float BuffBoostGroundAccel = 0.5f;
    float BuffBoostAirAccel = 0.5f;
    float BuffBoostDuration = 0.5f;
    float FeverTimeGroundMaxAdditionalSpeed = 0;
    float FeverTimeAirMaxAdditionalSpeed = 0;
    float FeverTimeSlopeAdditionalSpeed = 0;

    // the wire
    float WireShootingSpeed = 60;
    float WireStartMovingSpeed = 7;
    float WireMovingAccel = 2;
};

}  // namespace Orvanta
