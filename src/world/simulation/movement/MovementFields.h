#pragma once

#include "core/Vector.h"
#include "network/NetworkValue.h"
#include "network/TickTimer.h"

namespace Orvanta {

enum class MaxSpeedType { Ground, Air, Slope };

// The state of a runner's movement that is kept from tick to tick, but not replicated. Prediction compares
// and restores it in words of 32 bits, so it has NetworkBool, which fills a word, instead of bool.
struct MovementFields {
    Vector2 AutoRunDirection{1, 0};

    // Only used in the state Turning.
    float SpeedBeforeTurn = 0;  // horizontal; negative to the left
    float TurnDirection = 0;    // positive to the right, negative to the left

    MaxSpeedType LimitedBy = MaxSpeedType::Ground;
    // Set by a landing. The next step can then turn the speed of the fall into a boost.
    NetworkBool HasJustLandedOnSlope;

    struct Ground {
        NetworkBool Found;
        Vector3 Normal;
        float Angle = 0;  // degrees
    };
    Ground Below;

    TickTimer SwitchDirectionTimer;  // runs until the player can switch the direction again
    TickTimer JumpGraceTimer;        // runs while a jump in the air still counts as one from the ground
    TickTimer DoubleJumpTimer;       // runs until a second jump is possible
    TickTimer BuffBoostTimer;        // runs until BuffBonus ends

    // Values that are added to the speed limits and accelerations of MovementTuning.
    struct Bonus {
        float MaxSpeed = 0, GroundMaxSpeed = 0, AirMaxSpeed = 0, SlopeMaxSpeed = 0;
        float GroundAccel = 0, AirAccel = 0;
    };
    Bonus BuffBonus;   // by a buff boost
    Bonus FeverBonus;  // by fever time or an astra shard
    Bonus RankBonus;   // for runners who are far behind the runner ahead

    float MoveDistance = 0;  // the sum of all movements, for the missions
};

}  // namespace Orvanta
