#pragma once

#include <functional>

#include "collision/CollisionFlags.h"
#include "events/EventBus.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkTransform.h"
#include "network/ReplicatedList.h"
#include "network/TickTimer.h"
#include "network/prediction/MovementStep.h"
#include "simulation/actor/ObjectStates.h"
#include "simulation/movement/BoostEffect.h"
#include "simulation/movement/MovementTuning.h"

namespace Orvanta {

class CapsuleMover;
class OVHeroController;
class OVNetworkObjectController;

enum class MaxSpeedType { Ground, Air, Slope };

// What a runner's movement remembers and doesn't share.
struct MovementFields {
    Vector2 AutoRunDirection{1, 0};
    MaxSpeedType LimitedBy = MaxSpeedType::Ground;
    MovementStates BeforeGroundState =
        MovementStates::Running;       // Falling for the tick after landing on a slope
    Vector3 GroundNormal, WallNormal;  // of what was probed last; zero if there was nothing
    float SlopeAngle = 0;
    float Gravity = 0;
    TickTimer BuffBoostTimer, GroundDelayTimer, DoubleJumpTimer, SwitchDirectionTimer;
    struct Bonus {
        float Max = 0, Ground = 0, Air = 0, Slope = 0, GroundAccel = 0, AirAccel = 0;
    } Buff, Fever, Rank;
    float MoveDistance = 0;
    NetworkBool InputAllowed, JumpTaken;  // by the wire: the press of this tick does nothing more
};

// Moves a runner. Everything that decides how he moves is in its step, which a client repeats when the authority
// disagrees (see MovementStep.h). The step's parts:
//
//     Movement.cpp        the step: gravity, jumps, speed, friction, the sweep
//     GroundAndWalls.cpp  slopes, landing, take-off, walls
class OVNetworkCharacterController : public NetworkTransform,
                                     public MovementStep<MovementFields>,
                                     public MovementTuning,
                                     Listener<GamePhaseChangedEvent> {
public:
    Replicated<bool> IsGrounded{this, "IsGrounded", ComputedBy::Movement};
    // He moves by his velocity alone: no gravity, input, jump or friction.
    Replicated<bool> IsForcedMovement{this, "IsForcedMovement", ComputedBy::Movement};
    Replicated<MilliVector3> SlideDirection{this, "SlideDirection", ComputedBy::Movement};
    Replicated<MilliVector3> JumpDirection{this, "JumpDirection", ComputedBy::Movement};
    Replicated<MilliVector3> WallDirection{this, "WallDirection", ComputedBy::Movement};  // into the wall
    Replicated<int> JumpedCount{this, "JumpedCount", ComputedBy::Movement};
    // None: a jump was asked for and starts with the next step.
    Replicated<TickTimer> JumpTimer{this, "JumpTimer", ComputedBy::Movement};
    Replicated<MilliVector2> InputDirection{this, "InputDirection", ComputedBy::Movement};
    Replicated<bool> IsStartInstantBoost{this, "IsStartInstantBoost", ComputedBy::Movement};
    Replicated<TickTimer> InstantBoostTimer{this, "InstantBoostTimer", ComputedBy::Movement};
    Replicated<MilliVector2> BoostDirection{this, "BoostDirection", ComputedBy::Movement};
    Replicated<bool> IsRamp{this, "IsRamp", ComputedBy::Movement};    // runs down one
    Replicated<bool> NpcJump{this, "NpcJump", ComputedBy::Movement};  // the next jump doesn't count
    Replicated<MilliVector3> Velocity{
        this, "Velocity", &OVNetworkCharacterController::OnVelocityChanged, ComputedBy::Movement};
    ReplicatedList<BoostEffect, 6> BoostEffectParam{
        this, "BoostEffectParam", &OVNetworkCharacterController::OnBoostEffect};

    // --- told from outside
    virtual void Reset();
    virtual bool BeginJump();  // false if he can't jump now
    void EndJump();
    virtual void ForceJump();  // the caller gives the speed
    virtual void Stumble();
    virtual void BuffBoost();
    virtual void InstantBoost(Vector2 direction);
    void FeverTimeBoostOn();
    void FeverTimeBoostOff() { Fields.Fever = {}; }

    // --- asked from outside
    Vector2 AutoRunDirection() const { return Fields.AutoRunDirection; }
    void SetAutoRunDirection(Vector2 direction) { Fields.AutoRunDirection = direction; }
    float CurMaxSpeed() const { return MaxSpeed + Fields.Buff.Max; }
    CapsuleMover& Controller() const { return *_controller; }
    // Looks at the ground below; a jumping runner is on no slope.
    bool OnSlope(bool checkJumping);

    // Once, when his mover has ended the move that is under way: with its flags and the velocity it had.
    using CollisionAction = std::function<void(CollisionFlags flags, Vector3 velocity)>;
    void SetOnCollisionAction(CollisionAction action) { _onCollisionAction = std::move(action); }

    std::function<void(Vector3 velocity)> VelocityChangedCallback;

protected:
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void Step() override;

private:
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnVelocityChanged();
    void OnBoostEffect();

    Ref<CapsuleMover> _controller;
    Ref<OVNetworkObjectController> _networkController;
    Ref<OVHeroController> _heroController;
    CollisionAction _onCollisionAction;

    TEMPLATE_FIELDS(WallSlidingMaxSpeed)
};

}  // namespace Orvanta
