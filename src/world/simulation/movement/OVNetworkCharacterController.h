#pragma once

#include <cmath>
#include <functional>

#include "collision/CollisionFlags.h"
#include "events/EventBus.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkTransform.h"
#include "network/ReplicatedList.h"
#include "network/prediction/MovementStep.h"
#include "simulation/actor/ObjectStates.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/MovementFields.h"
#include "simulation/movement/MovementTuning.h"
#include "tasks/Routine.h"

namespace Orvanta {

class Agent;
class CapsuleMover;
class OVHeroController;
struct CastHit;
struct StepState;

// Moves a runner. The rules of the movement are in Step(). Clients run Step() ahead of the authority as a
// prediction. If the authority's state then differs, clients run Step() again for the past ticks (see
// MovementStep.h).
//
//     Movement.cpp        the order of a step: gravity, jumps, speed limits, steering, the sweep
//     GroundAndWalls.cpp  slopes, landing, take-off, walls
class OVNetworkCharacterController : public NetworkTransform,
                                     public MovementStep<MovementFields>,
                                     public MovementTuning,
                                     Listener<GamePhaseChangedEvent> {
public:
    Replicated<bool> IsGrounded{
        this, "IsGrounded", &OVNetworkCharacterController::OnGroundedChanged, ComputedBy::Movement};
    // While this is true, gravity, input, jumps and friction don't change the velocity.
    Replicated<bool> IsForcedMovement{this, "IsForcedMovement", ComputedBy::Movement};
    Replicated<MilliVector3> SlideDirection{this, "SlideDirection", ComputedBy::Movement};
    // The horizontal direction of a jump. Its length is usually not 1: x is the runner's rounded speed, so
    // that a jump pushes fast runners more strongly. For a wall jump, x is only 1 or -1.
    Replicated<MilliVector3> JumpDirection{this, "JumpDirection", ComputedBy::Movement};
    // Points into the wall on which the runner slides.
    Replicated<MilliVector3> WallDirection{this, "WallDirection", ComputedBy::Movement};
    Replicated<int> JumpedCount{this, "JumpedCount", ComputedBy::Movement};
    // Runs while a jump accelerates the runner. To request a jump, clear the timer and set the state Jumping
    // or WallJumping. The next step then starts the jump.
    Replicated<TickTimer> JumpTimer{this, "JumpTimer", ComputedBy::Movement};
    Replicated<MilliVector2> InputDirection{this, "InputDirection", ComputedBy::Movement};
    // True during an instant boost, until InstantBoostTimer expires.
    Replicated<bool> IsStartInstantBoost{this, "IsStartInstantBoost", ComputedBy::Movement};
    Replicated<TickTimer> InstantBoostTimer{this, "InstantBoostTimer", ComputedBy::Movement};
    Replicated<MilliVector2> BoostDirection{this, "BoostDirection", ComputedBy::Movement};
    // True while the runner runs down a slope after a fall onto it.
    Replicated<bool> IsRamp{
        this, "IsRamp", &OVNetworkCharacterController::OnRampChanged, ComputedBy::Movement};
    // True if the next jump is a bounce off a creature, which isn't counted in JumpedCount.
    Replicated<bool> NpcJump{this, "NpcJump", ComputedBy::Movement};
    // The runner's rank while RankBasedConstData raises the speed limits for this rank, otherwise 0. Only the
    // authority computes it, because clients see other runners with a delay.
    Replicated<int> AssistedRank{this, "AssistedRank"};
    Replicated<MilliVector3> Velocity{
        this, "Velocity", &OVNetworkCharacterController::OnVelocityChanged, ComputedBy::Movement};
    Replicated<int> SmallBoostTick{this, "SmallBoostTick", &OVNetworkCharacterController::OnSmallBoost};
    ReplicatedList<BoostController::EffectParam, 6> BoostEffectParam{
        this, "BoostEffectParam", &OVNetworkCharacterController::OnBoostEffect};

    using MovementStep::Fields;

    // --- commands
    virtual void Reset();      // stops the agent and ends its boosts; a runner also loses its item
    virtual bool BeginJump();  // returns false if the agent can't jump now
    // Starts a jump, even if BeginJump wouldn't. The caller sets the velocity of a runner's jump.
    virtual void ForceJump();
    virtual void Stumble();
    // Returns true if the runner is on the ground and fast enough to slide during a parry. Doesn't start the
    // slide.
    bool BeginSlide() const { return IsGrounded && std::abs(Velocity->x) >= SlideBeginThreshold; }
    virtual void BuffBoost();
    virtual void InstantBoost(Vector2 direction);
    void FeverTimeBoostOn();
    void FeverTimeBoostOff() { Fields.FeverBonus = {}; }
    void ShowBoost(BoostController::KindType kind, Vector3 angle = {});  // on all peers
    void PlaySmallBoostSound();                                          // on all peers
    // Shows the effects and plays the sound of running down a slope, at most once per tick.
    void ShowSlopeEffects();

    // --- queries
    float CurMaxSpeed() const { return MaxSpeed + Fields.BuffBonus.MaxSpeed; }
    virtual float CurGroundMaxSpeed() const;
    virtual float CurAirMaxSpeed() const;
    virtual float CurSlopeMaxSpeed() const;
    virtual float CurGroundAccel() const { return GroundAccel + Fields.BuffBonus.GroundAccel; }
    virtual float CurAirAccel() const { return AirAccel + Fields.BuffBonus.AirAccel; }
    CapsuleMover& Controller() const { return *_controller; }
    // Returns true if the ground below the runner is a slope, and stores this ground in Fields.Below. With
    // `checkJumping`, does nothing and returns false in the state Jumping.
    bool OnSlope(bool checkJumping = true);
    MovementFields::Ground ProbeGround() const;
    bool IsSlope(const MovementFields::Ground& ground) const {
        return ground.Found && ground.Angle > SlopeAngle;
    }
    Vector3 GetSlopeDirection(Vector3 direction) const;

    // Sets a callback for the end of a movement step. It is called only once, with the collisions and the
    // intended velocity of that step.
    using CollisionAction = std::function<void(CollisionFlags flags, Vector3 intendedVelocity)>;
    void SetOnCollisionAction(CollisionAction action) { _onCollisionAction = std::move(action); }

    std::function<void(Vector3 velocity)> VelocityChangedCallback;

protected:
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void Step() override;
    virtual void UpdateNetwork();  // ends boosts whose time is over, and updates the boost by rank
    virtual void Move();
    virtual void OnGroundedChanged();
    virtual void OnRampChanged();
    virtual void OnVelocityChanged();

    // --- parts of the step that creatures use too
    void ApplyGravity(StepState& step) const;
    void Jump(StepState& step);
    virtual void EndJump();
    Vector3 TakeOffDirection(float speed) const;
    void SetSpeedLimit(StepState& step);
    void Steer(StepState& step);
    void UpdateFacing(const StepState& step);
    void FaceBoostDirection(const StepState& step);
    CollisionFlags Sweep(const StepState& step, Vector3 velocity);

private:
    using enum MovementStates;

    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnBoostEffect();
    void ShowBoostEffect(const BoostController::EffectParam& boost);
    void OnSmallBoost();
    void BoostByRank();
    int FindAssistedRank() const;
    void RecordDistance() const;
    Routine ClearBoostEffectsLater();

    // --- details of the step
    StepState BeginStep();
    void StartJump(StepState& step);
    void PushOffWall(StepState& step);
    void PushUp(StepState& step, float verticalSpeed, float horizontalPush);
    void TurnInAir(StepState& step);
    void CountJump(const StepState& step);
    float CalcMaxSpeed(float currentSpeed, float speedLimit, float lerpSpeed) const;
    void HandleSlopeLanding(StepState& step);
    float BoostDownSlope(StepState& step);
    void Accelerate(StepState& step) const;
    void ApplyFriction(StepState& step) const;
    void SlideOnGround(StepState& step);
    void StayOnGroundOrWall(StepState& step) const;
    bool LeavesGround(const StepState& step) const;
    Vector3 ActualVelocity(const StepState& step, Vector3 endPosition, Vector3 intended) const;

    void UpdateGrounded(StepState& step, Vector3 intendedVelocity, CollisionFlags flags);
    void ChangeGroundMotion(Vector3 velocityBeforeLanding, bool onSlope);
    void ChangeAirMotion();
    void EndSlopeRunIfOver(const StepState& step);
    void OnCollisionAction(CollisionFlags flags, Vector3 intendedVelocity);
    void HandleWallSlide(CollisionFlags flags, Vector3 velocityBeforeHit);
    CastHit FindWall() const;
    float InitialWallSpeed(Vector3 velocityBeforeHit) const;
    float BrakeOnWall(float speed) const;
    void HandleWallEnd();
    float FastMotionSpeed(float ratio) const;  // the speed from which on a trail or a roll is shown

    Ref<CapsuleMover> _controller;
    Ref<Agent> _agent;
    Ref<OVHeroController> _heroController;  // the same object as _agent; null for a creature
    CollisionAction _onCollisionAction;
    size_t _shownBoostCount = 0;   // number of entries in BoostEffectParam that this peer has shown
    int _lastSlopeEffectTick = 0;  // when this peer last showed the effects of running down a slope
    int _lastBoostSoundTick = 0;   // when this peer last played the sound of a small boost

    TEMPLATE_FIELDS(WallSlidingMaxSpeed)
};

}  // namespace Orvanta
