#pragma once

#include "core/Vector.h"
#include "network/NetworkValue.h"
#include "network/TickTimer.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

enum class MaxSpeedType { Ground, Air, Slope };

// The state of a runner's movement that is kept from tick to tick, but not replicated.
struct MovementFields {
    Vector2 AutoRunDirection{1, 0};
    float TurnedFrom = 0,
          TurningTo = 0;  // while turning: the velocity at the start, and the new direction

    MaxSpeedType LimitedBy = MaxSpeedType::Ground;
    // This is Falling in the tick after a landing on a slope. Such a landing can give a boost.
    MovementStates BeforeGroundState = MovementStates::Running;

    struct Ground {
        NetworkBool Found;
        Vector3 Normal;
        float Angle = 0;  // degrees
    } Below;

    TickTimer SwitchDirectionTimer, GroundDelayTimer, DoubleJumpTimer, BuffBoostTimer;

    // Increases of the speed limits and accelerations in MovementTuning: by a buff boost, by fever time and
    // by the rank.
    struct Bonus {
        float MaxSpeed = 0, GroundMaxSpeed = 0, AirMaxSpeed = 0, SlopeMaxSpeed = 0;
        float GroundAccel = 0, AirAccel = 0;
    } Buff, Fever, Rank;

    float MoveDistance = 0;
};

}  // namespace Orvanta
