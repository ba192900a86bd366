#pragma once

namespace Orvanta {

// What a runner is doing. This state is part of the movement that clients predict.
enum class MovementStates {
    Null,
    Idle,
    Falling,
    Running,
    Jumping,
    JumpingEnd,  // the jump no longer accelerates the runner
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

// The condition of a runner. A new skill can only be started in Normal. In Frozen and the conditions after
// it, a skill that is in use ends, and the wire doesn't work.
enum class ObjectConditions { Normal, Damaged, Frozen, Paused, Dead, Stunned };

// The stages in the life of an agent. In a crown chase, a runner who has lost all health doesn't die, but is
// Groggy: unable to act for a moment. Switching means that another hero replaces the runner.
enum class NetState { New, Active, Groggy, Dead, Switching };

}  // namespace Orvanta
