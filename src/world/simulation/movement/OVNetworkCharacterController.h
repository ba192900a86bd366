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
struct Stride;

// Moves a runner. Everything that decides how he moves is in its step, which a client runs again when the
// authority disagrees (see MovementStep.h):
//
//     Movement.cpp        the step: gravity, jumps, limits, steering, the sweep
//     GroundAndWalls.cpp  slopes, landing, take-off, walls
class OVNetworkCharacterController : public NetworkTransform,
                                     public MovementStep<MovementFields>,
                                     public MovementTuning,
                                     Listener<GamePhaseChangedEvent> {
public:
    Replicated<bool> IsGrounded{
        this, "IsGrounded", &OVNetworkCharacterController::OnGroundedChanged, ComputedBy::Movement};
    // He moves by his velocity alone: no gravity, input, jump or friction.
    Replicated<bool> IsForcedMovement{this, "IsForcedMovement", ComputedBy::Movement};
    Replicated<MilliVector3> SlideDirection{this, "SlideDirection", ComputedBy::Movement};
    // Where a jump pushes him, and how hard: x is the speed at its start, rounded.
    Replicated<MilliVector3> JumpDirection{this, "JumpDirection", ComputedBy::Movement};
    Replicated<MilliVector3> WallDirection{this, "WallDirection", ComputedBy::Movement};  // into the wall
    Replicated<int> JumpedCount{this, "JumpedCount", ComputedBy::Movement};
    // None: a jump was asked for and starts with the next step.
    Replicated<TickTimer> JumpTimer{this, "JumpTimer", ComputedBy::Movement};
    Replicated<MilliVector2> InputDirection{this, "InputDirection", ComputedBy::Movement};
    Replicated<bool> IsStartInstantBoost{this, "IsStartInstantBoost", ComputedBy::Movement};
    Replicated<TickTimer> InstantBoostTimer{this, "InstantBoostTimer", ComputedBy::Movement};
    Replicated<MilliVector2> BoostDirection{this, "BoostDirection", ComputedBy::Movement};
    Replicated<bool> IsRamp{// he runs down one
        this, "IsRamp", &OVNetworkCharacterController::OnRampChanged, ComputedBy::Movement};
    Replicated<bool> NpcJump{this, "NpcJump", ComputedBy::Movement};  // the next jump doesn't count
    // The place for which he gets help; 0 if he gets none. A client sees the others as of a while ago, and can't tell.
    Replicated<int> HelpedAsRank{this, "HelpedAsRank"};
    Replicated<MilliVector3> Velocity{
        this, "Velocity", &OVNetworkCharacterController::OnVelocityChanged, ComputedBy::Movement};
    Replicated<int> SmallBoostTick{this, "SmallBoostTick", &OVNetworkCharacterController::OnSmallBoost};
    ReplicatedList<BoostController::EffectParam, 6> BoostEffectParam{
        this, "BoostEffectParam", &OVNetworkCharacterController::OnBoostEffect};

    using MovementStep::Fields;

    // --- told from outside
    virtual void Reset();      // stands still, without boosts; a runner loses his power-up too
    virtual bool BeginJump();  // false if he can't jump now
    virtual void ForceJump();  // the caller gives the speed
    virtual void Stumble();
    // Whether a parry that begins now is seen as a slide: he runs fast enough.
    bool BeginSlide() const { return IsGrounded && std::abs(Velocity->x) >= SlideBeginThreshold; }
    virtual void BuffBoost();
    virtual void InstantBoost(Vector2 direction);
    void FeverTimeBoostOn();
    void FeverTimeBoostOff() { Fields.Fever = {}; }
    void ShowBoost(BoostController::KindType kind, Vector3 angle = {});  // to everybody
    void HearSmallBoost();                                               // the same
    void ShowStep();  // what is seen and heard of a run downhill, once in each tick

    // --- asked from outside
    float CurMaxSpeed() const { return MaxSpeed + Fields.Buff.MaxSpeed; }
    virtual float CurGroundMaxSpeed() const;
    virtual float CurAirMaxSpeed() const;
    virtual float CurSlopeMaxSpeed() const;
    virtual float CurGroundAccel() const { return GroundAccel + Fields.Buff.GroundAccel; }
    virtual float CurAirAccel() const { return AirAccel + Fields.Buff.AirAccel; }
    CapsuleMover& Controller() const { return *_controller; }
    // Looks for the ground below and remembers it. A jumping runner is on no slope, if that is checked.
    bool OnSlope(bool checkJumping);
    MovementFields::Ground ProbeGround() const;
    bool IsSlope(const MovementFields::Ground& ground) const {
        return ground.Found && ground.Angle > SlopeAngle;
    }
    Vector3 GetSlopeDirection(Vector3 direction) const;

    // Once, when the move that is under way has ended, with its flags and the velocity that it aimed for.
    using CollisionAction = std::function<void(CollisionFlags flags, Vector3 velocity)>;
    void SetOnCollisionAction(CollisionAction action) { _onCollisionAction = std::move(action); }

    std::function<void(Vector3 velocity)> VelocityChangedCallback;

protected:
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void Step() override;
    virtual void UpdateNetwork();  // boosts that end, and help for those behind
    virtual void Move();
    virtual void OnGroundedChanged();
    virtual void OnRampChanged();
    virtual void OnVelocityChanged();

    // What creatures do in their step as well.
    void Fall(Stride& now) const;
    void Jump(Stride& now);
    virtual void EndJump();
    Vector3 RunDirection(float speed) const;
    void LimitSpeed(Stride& now);
    void Steer(Stride& now);
    void Face(const Stride& now);
    void FaceBoost(const Stride& now);
    CollisionFlags Sweep(const Stride& now, Vector3 velocity);

private:
    using enum MovementStates;

    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnBoostEffect();
    void OnSmallBoost();
    void BoostByRank();
    int RankToHelp() const;
    void RecordDistance() const;
    Routine ClearBoostEffects();

    // The rest of the step.
    Stride BeginStride();
    void StartJump(Stride& now, bool wallJump);
    float CalcMaxSpeed(MaxSpeedType type, float& currentSpeed, float speedLimit, float lerpSpeed,
        const std::function<void()>& startAction = {});
    void SlopeBoost(Stride& now, float& speed);
    void SlideOnGround(Stride& now);
    void LeanOnGroundOrWall(Stride& now) const;
    bool LeavesGround(const Stride& now) const;

    void FindGround(Stride& now, Vector3 velocity, CollisionFlags flags);
    void ChangeGroundMotion(Vector3 velocity, bool onSlope);
    void ChangeAirMotion();
    void OnCollisionAction(CollisionFlags flags, Vector3 velocity);
    void HandleWallSlide(CollisionFlags flags, Vector3 velocity);
    void LeaveWall(Vector3 feet);
    float FastMotion(float ratio) const;  // from where on a trail or a roll is seen

    Ref<CapsuleMover> _controller;
    Ref<Agent> _agent;
    Ref<OVHeroController> _heroController;  // the same; none for a creature
    CollisionAction _onCollisionAction;
    size_t _boostsSeen = 0;  // of those that everybody is shown
    int _shownTick = 0, _heardBoostTick = 0;

    TEMPLATE_FIELDS(WallSlidingMaxSpeed)
};

}  // namespace Orvanta
