#pragma once

namespace Orvanta {

// What a runner is doing.
enum class MovementStates {
    Null,
    Idle,
    Falling,
    Running,
    Jumping,
    JumpingEnd,  // still rising, but nothing adds to it any more
    WallJumping,
    DoubleJumping,
    Skill,
    ShootingWire,
    HookingWire,
    WallSliding,
    Turning,
    Parrying,
    Groggy,
};

// How a runner is. From Frozen on he can do nothing.
enum class ObjectConditions { Normal, Damaged, Frozen, Paused, Dead, Stunned };

// Where a runner is in his life.
enum class NetState { New, Active, Groggy, Dead, Switching };

}  // namespace Orvanta
