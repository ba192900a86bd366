#pragma once

#include "core/Vector.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

// What one step of a runner works with.
struct Stride {
    float seconds = 0;
    Vector3 from, velocity;                       // where and how fast he begins
    MovementStates state = MovementStates::Null;  // at the beginning, too
    float forward = 1;                            // x of where he faces
    bool grounded = false;
    bool onSlope = false;
    bool slopeLanding = false;  // he came down on a slope in the last tick
    Vector3 slopeDirection;     // forward, along the ground

    Vector2 input;
    float speed = 0;  // to the right
    float rise = 0;
    float limit = 0;  // of the speed

    bool Is(MovementStates wanted) const { return state == wanted; }
    bool HasInput() const { return input.LengthSquared() >= 1e-10f; }
};

}  // namespace Orvanta
