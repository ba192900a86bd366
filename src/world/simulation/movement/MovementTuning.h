#pragma once

#include "data/constants/MovementConsts.h"

namespace Orvanta {

// The values that define how an agent moves. Those of SystemConstData are the same for all agents. Most of
// the others are stats of the agent: AgentStats.cpp copies them here at the start, and whenever a buff
// changes them.
struct MovementTuning : SystemConstData {
    // speeds, in cells per second
    float MaxSpeed = 10;  // limit for swings on the wire, and for boosts by slopes
    float GroundMaxSpeed = 15;
    float AirMaxSpeed = 15;
    float SlopeMaxSpeed = 15;
    float GroundMaxSpeedLerpSpeed = 1;  // speed that a runner above the limit loses per second
    float AirMaxSpeedLerpSpeed = 1;
    float SlopeMaxSpeedLerpSpeed = 1;
    float GroundAccel = 10;
    float AirAccel = 10;
    float GroundDeceleration = 40;  // while steering against the motion
    float AirDeceleration = 40;
    float GroundFriction = 0;
    float AirFriction = 0;
    float SlopeFriction = 0;
    float SlideBrake = 0;  // deceleration while parrying on the ground
    float Endurance = 50;  // percent of the velocity that remains after a stumble
    // For this many seconds after running over an edge, a jump still counts as one from the ground.
    float GroundToAirDelay = 0;
    float DoubleJumpDelay = 0;

    float Gravity = 20;
    float GravityRatio = 1;
    float FallMaxSpeed = 10;

    float WallSlidingMaxSpeed = -5;
    float WallSlideFriction = 0;
    float WallClimbFriction = 0;
    bool Climbing = false;  // doesn't slide down walls

    float WireShootingSpeed = 60;
    float WireStartMovingSpeed = 7;
    float WireMovingAccel = 2;
};

}  // namespace Orvanta
