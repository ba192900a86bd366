#pragma once

#include "core/Vector.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

// The working values of one movement step.
struct StepState {
    float seconds = 0;
    Vector3 startPosition, startVelocity;
    MovementStates state = MovementStates::Null;  // at the start of the step
    float facing = 1;                             // x of the direction in which the runner looks
    bool grounded = false;
    bool onSlope = false;
    bool hasLandedOnSlope = false;  // in the last step
    Vector3 forwardOnSlope;         // the facing direction, projected on the ground
    float climbSpeed = 0;           // upward speed of a runner who runs uphill; 0 for creatures

    Vector2 input;
    float speedX = 0, speedY = 0;  // the velocity that the step computes
    float speedLimit = 0;          // maximum of the absolute value of speedX

    bool Is(MovementStates wanted) const { return state == wanted; }
    bool SlidesInParry() const { return Is(MovementStates::Parrying) && grounded; }
    bool HasInput() const { return input.LengthSquared() >= 1e-10f; }
};

}  // namespace Orvanta
