#pragma once

#include "core/Vector.h"
#include "network/NetworkValue.h"
#include "network/TickTimer.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

enum class MaxSpeedType { Ground, Air, Slope };

// What a runner's movement remembers from tick to tick and doesn't share.
struct MovementFields {
    Vector2 AutoRunDirection{1, 0};
    float TurnedFrom = 0,
          TurningTo = 0;  // the speed that he still has to get rid of, and where he wants to go

    MaxSpeedType LimitedBy = MaxSpeedType::Ground;
    // How he came to the ground: Falling for the tick after landing on a slope.
    MovementStates BeforeGroundState = MovementStates::Running;

    struct Ground {
        NetworkBool Found;
        Vector3 Normal;
        float Angle = 0;  // degrees
    } Below;

    TickTimer SwitchDirectionTimer, GroundDelayTimer, DoubleJumpTimer, BuffBoostTimer;

    // On top of his own limits and accelerations.
    struct Bonus {
        float MaxSpeed = 0, GroundMaxSpeed = 0, AirMaxSpeed = 0, SlopeMaxSpeed = 0;
        float GroundAccel = 0, AirAccel = 0;
    } Buff, Fever, Rank;

    float MoveDistance = 0;
};

}  // namespace Orvanta
