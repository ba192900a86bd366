#pragma once

#include "data/constants/MovementConsts.h"

namespace Orvanta {

// How a runner moves: like everybody (SystemConstData), and in his own way. AgentStats.cpp fills it from the tables
// and his stats, again whenever a buff changes them.
struct MovementTuning : SystemConstData {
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
    float SlideBrake = 0;        // while parrying
    float Endurance = 50;        // percent of the velocity that a stumble leaves
    float GroundToAirDelay = 0;  // for how long he jumps as if he still stood on the edge that he ran over
    float DoubleJumpDelay = 0;

    float Gravity = 20;
    float GravityRatio = 1;
    float FallMaxSpeed = 10;

    float WallSlidingMaxSpeed = -5;
    float WallSlideFriction = 0;
    float WallClimbFriction = 0;
    bool Climbing = false;  // holds his height on walls

    float WireShootingSpeed = 60;
    float WireStartMovingSpeed = 7;
    float WireMovingAccel = 2;
};

}  // namespace Orvanta
