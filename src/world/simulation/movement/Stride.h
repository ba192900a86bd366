#pragma once

#include "core/Vector.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

// The working values of one movement step.
struct Stride {
    float seconds = 0;
    Vector3 from, velocity;                       // position and velocity at the start of the step
    MovementStates state = MovementStates::Null;  // at the start of the step
    float forward = 1;                            // x of the facing direction
    bool grounded = false;
    bool onSlope = false;
    bool slopeLanding = false;  // landed on a slope in the last tick
    Vector3 slopeDirection;     // the facing direction, projected on the ground

    Vector2 input;
    float speed = 0;  // horizontal, positive to the right
    float rise = 0;   // vertical speed
    float limit = 0;  // maximum of the absolute horizontal speed

    bool Is(MovementStates wanted) const { return state == wanted; }
    bool HasInput() const { return input.LengthSquared() >= 1e-10f; }
};

}  // namespace Orvanta
