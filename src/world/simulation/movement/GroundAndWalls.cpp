#include <numbers>

#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/movement/StepState.h"

namespace Orvanta {

namespace {

const LayerMask& Ground() {
    static const LayerMask ground = "Ground";
    return ground;
}

}  // namespace

// ------------------------------------------------------------------------------------------ ground

// Stores the ground below the runner in Fields.Below, and returns true if this ground is a slope. With
// `checkJumping`, returns false during a jump.
bool OVNetworkCharacterController::OnSlope(bool checkJumping) {
    if (checkJumping && _agent->MovementState == Jumping) return false;
    Fields.Below = ProbeGround();
    return IsSlope(Fields.Below);
}

// Looks for ground below the runner's feet, and then below the left and the right side of the body.
MovementFields::Ground OVNetworkCharacterController::ProbeGround() const {
    const Vector3 feet = Object().Position();
    const float radius = _controller->Radius() * Object().Scale().x;
    const float middleHeight = _controller->Offset().y;
    const Vector3 leftSide = feet + Vector3{-radius, middleHeight};
    const Vector3 rightSide = feet + Vector3{radius, middleHeight};
    const float length = _controller->Height() * 0.5f + 1;
    for (const Vector3 start : {feet, leftSide, rightSide}) {
        const CastHit hit = Raycast(start, -Vector3::Up(), length, Ground());
        if (!hit) continue;
        const float angle = std::acos(std::clamp(hit.Normal.y, -1.f, 1.f)) * float(180 / std::numbers::pi);
        return {.Found = true, .Normal = hit.Normal, .Angle = angle};
    }
    return {};
}

// Returns true if the runner takes off: it moves up more steeply than it can run, or the slope that it runs
// up ends ahead.
bool OVNetworkCharacterController::LeavesGround(const StepState& step) const {
    constexpr float maxClimb = 1.2f;  // the height that a runner can gain by running, per distance
    const Vector3 velocity = step.startVelocity;
    if (velocity.y > std::abs(velocity.x) * maxClimb) return true;
    if (!step.onSlope || velocity.y <= 0) return false;
    // Look for ground where the runner's front will be, from `height` above the feet to `height` below them.
    const float distance = _controller->Radius() + std::abs(step.speedX) * step.seconds;
    const float height = distance * maxClimb + 0.1f;
    const Vector3 start = step.startPosition + Vector3{std::copysign(distance, step.speedX), height};
    const bool hasGroundAhead = bool(Raycast(start, -Vector3::Up(), 2 * height, Ground()));
    return !hasGroundAhead;
}

// Projects a direction on the ground below the runner.
Vector3 OVNetworkCharacterController::GetSlopeDirection(Vector3 direction) const {
    const Vector3 normal = Fields.Below.Normal;
    return (direction - normal * Dot(direction, normal)).Normalized();
}

// Called after the sweep. Updates IsGrounded, and reacts if the runner has landed or left the ground.
void OVNetworkCharacterController::UpdateGrounded(StepState& step, Vector3 velocity, CollisionFlags flags) {
    // A steep slope stops the mover like a wall, but counts as ground.
    const bool isOnSteepSlope = step.onSlope && flags == CollisionFlags::Sides;
    const bool isGrounded = _controller->IsGrounded() || isOnSteepSlope;
    if (isGrounded == step.grounded) return;
    IsGrounded = isGrounded;
    if (isGrounded) {
        step.onSlope = OnSlope();
        ChangeGroundMotion(velocity, step.onSlope);
    } else {
        Fields.GroundDelayTimer = TickTimer::FromSeconds(GroundToAirDelay);
        const bool keepsRunning = step.onSlope && !IsStartInstantBoost;  // close above the slope
        if (!keepsRunning) ChangeAirMotion();
    }
}

// Called when the runner has landed. `velocity` is the velocity before the landing.
void OVNetworkCharacterController::ChangeGroundMotion(Vector3 velocity, bool onSlope) {
    OVHeroController& agent = *_heroController;
    const MovementStates state = agent.MovementState;
    if (state == WallSliding) Fields.AutoRunDirection = -WallDirection->xy();  // away from the wall
    const bool startsRunning =
        state != HookingWire && state != ShootingWire && state != Parrying && state != Groggy;
    if (startsRunning) {
        Fields.BeforeGroundState = onSlope ? Falling : Running;  // Falling allows a boost
        agent.MovementState = Running;
    }
    JumpedCount = 0;
    if (onSlope) {
        Velocity = {Velocity->x, velocity.y};  // the vertical speed of the fall goes on along the slope
        return;
    }
    const bool isFast = std::abs(Velocity->x) >= FastMotionSpeed(GroundRollMotionRatio);
    if (agent.MovementState == Running && isFast) agent.SetTrigger("GroundRoll");
}

// Called when the runner has left the ground.
void OVNetworkCharacterController::ChangeAirMotion() {
    OVHeroController& agent = *_heroController;
    const MovementStates state = agent.MovementState;
    if (state != Idle && state != Running && state != Turning) return;
    agent.MovementState = Falling;
    agent.SetTrigger("JumpLoop");
}

float OVNetworkCharacterController::FastMotionSpeed(float ratio) const {
    return ratio * (2 * CurMaxSpeed() - GroundFriction);
}

// ------------------------------------------------------------------------------------------- walls

// Called at the end of a step, with the velocity that was intended for the step.
void OVNetworkCharacterController::OnCollisionAction(CollisionFlags flags, Vector3 velocity) {
    HandleWallSlide(flags, velocity);
    const CollisionAction action = std::exchange(_onCollisionAction, {});  // is called only once
    if (action) action(flags, velocity);
}

// Starts, continues or ends sliding along a wall.
void OVNetworkCharacterController::HandleWallSlide(CollisionFlags flags, Vector3 velocity) {
    OVHeroController& agent = *_heroController;
    const bool isSliding = agent.MovementState == WallSliding;
    if (!isSliding && !(flags & CollisionFlags::Sides)) return;

    const CastHit wall = FindWall();
    const bool isWallForSliding = wall && wall.Other->Object().Tag() == "WallArea";
    if (isWallForSliding) {
        const float speedX = isSliding ? Velocity->x : 0;
        const float speedY = isSliding ? Velocity->y : InitialWallSpeed(velocity);
        agent.MovementState = WallSliding;
        Velocity = {speedX, BrakeOnWall(speedY)};
        WallDirection = -wall.Normal;
    } else if (isSliding && wall) {  // the wall goes on, but runners can't slide along this part
        agent.MovementState = Falling;
    } else if (isSliding) {
        LeaveWall();
    }
}

// Looks for a wall beside the middle of the runner's body, first on the right and then on the left. Returns
// an empty hit if there is none.
CastHit OVNetworkCharacterController::FindWall() const {
    const Vector3 middle = Object().Position() + _controller->Offset();
    const float reach = _controller->Radius() + 0.5f;
    const CastHit right = Raycast(middle, Vector3::Right(), reach, Ground());
    return right ? right : Raycast(middle, -Vector3::Right(), reach, Ground());
}

// Returns the vertical speed with which a runner who hits a wall starts to slide along it.
float OVNetworkCharacterController::InitialWallSpeed(Vector3 velocity) const {
    const float runSpeed = std::abs(velocity.x);
    if (IsGrounded) return std::max(runSpeed, GroundToWallSpeed);
    const bool isRising = velocity.y > 0;
    return isRising ? std::max(velocity.y, runSpeed) * WallToWallSpeedRatio : velocity.y;
}

// Returns the vertical speed on a wall after the friction of one tick.
float OVNetworkCharacterController::BrakeOnWall(float speed) const {
    const bool isRising = speed > 0;
    const float brake = (isRising ? WallClimbFriction : WallSlideFriction) * Runner().DeltaTime();
    return isRising ? std::max(speed - brake, 0.f) : std::min(speed + brake, 0.f);
}

// Called when the runner's middle has passed the upper or lower end of the wall. The runner stays on the wall
// while its feet still touch it. After that, a runner who moves up climbs onto the edge.
void OVNetworkCharacterController::LeaveWall() {
    const Vector3 towardsWall = WallDirection;
    const bool feetTouchWall =
        bool(Raycast(Object().Position(), towardsWall, _controller->Radius() + 0.5f, Ground()));
    if (feetTouchWall) return;
    if (Velocity->y <= 0) {
        _agent->MovementState = Falling;
        return;
    }
    constexpr float stepOntoEdge = 0.2f;
    _controller->Move({towardsWall.x * stepOntoEdge, 0});
    Velocity = {};
    _agent->MovementState = Running;
}

}  // namespace Orvanta
