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

const LayerMask& GroundLayer() {
    static const LayerMask ground = "Ground";
    return ground;
}

}  // namespace

// ------------------------------------------------------------------------------------------ ground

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
    // The ray from the feet reaches lower than the others, which start at the middle of the body.
    const float rayLength = _controller->Height() * 0.5f + 1;
    for (const Vector3 start : {feet, leftSide, rightSide}) {
        const CastHit hit = Raycast(start, -Vector3::Up(), rayLength, GroundLayer());
        if (!hit) continue;
        const float angle = std::acos(std::clamp(hit.Normal.y, -1.f, 1.f)) * float(180 / std::numbers::pi);
        return {.Found = true, .Normal = hit.Normal, .Angle = angle};
    }
    return {};
}

// Returns true if the runner takes off: at the start of the step, it moves up more steeply than a runner can
// run, or it runs up a slope that ends ahead.
bool OVNetworkCharacterController::LeavesGround(const StepState& step) const {
    constexpr float maxSteepness = 1.2f;  // height per horizontal distance
    const Vector3 startVelocity = step.startVelocity;
    if (startVelocity.y > std::abs(startVelocity.x) * maxSteepness) return true;
    const bool runsUphill = step.onSlope && startVelocity.y > 0;
    if (!runsUphill) return false;
    // Look for ground where the runner's front will be after this step, from `height` above the feet to
    // `height` below them.
    const float distance = _controller->Radius() + std::abs(step.speedX) * step.seconds;
    const float height = distance * maxSteepness + 0.1f;
    const Vector3 start = step.startPosition + Vector3{std::copysign(distance, step.speedX), height};
    const bool hasGroundAhead = bool(Raycast(start, -Vector3::Up(), 2 * height, GroundLayer()));
    return !hasGroundAhead;
}

// Projects a direction on the ground below the runner.
Vector3 OVNetworkCharacterController::GetSlopeDirection(Vector3 direction) const {
    const Vector3 normal = Fields.Below.Normal;
    return (direction - normal * Dot(direction, normal)).Normalized();
}

// Called when the step has moved the runner. Updates IsGrounded, and reacts if the runner has landed or left
// the ground.
void OVNetworkCharacterController::UpdateGrounded(
    StepState& step, Vector3 intendedVelocity, CollisionFlags flags) {
    // The mover reports a steep slope like a wall, but here it counts as ground.
    const bool isOnSteepSlope = step.onSlope && flags == CollisionFlags::Sides;
    const bool isGrounded = _controller->IsGrounded() || isOnSteepSlope;
    if (isGrounded == step.grounded) return;
    IsGrounded = isGrounded;
    if (isGrounded) {
        step.onSlope = OnSlope();
        ChangeGroundMotion(intendedVelocity, step.onSlope);
    } else {
        Fields.JumpGraceTimer = TickTimer::FromSeconds(GroundToAirDelay);
        const bool isJustAboveSlope = step.onSlope && !IsStartInstantBoost;
        if (!isJustAboveSlope) ChangeAirMotion();
    }
}

// Called when the runner has landed. Normally, the runner then runs, and rolls first if it is fast. On a
// slope, it keeps the falling speed instead of rolling.
void OVNetworkCharacterController::ChangeGroundMotion(Vector3 velocityBeforeLanding, bool onSlope) {
    OVHeroController& agent = *_heroController;
    const MovementStates state = agent.MovementState;
    JumpedCount = 0;
    if (state == WallSliding) Fields.AutoRunDirection = -WallDirection->xy();  // away from the wall
    const bool startsRunning =
        state != HookingWire && state != ShootingWire && state != Parrying && state != Groggy;
    if (startsRunning) {
        agent.MovementState = Running;
        Fields.HasJustLandedOnSlope = onSlope;
    }
    if (onSlope) {
        // Keep the falling speed. In the next step, BoostDownSlope can turn it into speed down the slope.
        Velocity = {Velocity->x, velocityBeforeLanding.y};
        return;
    }
    const float minSpeedForRoll = FastMotionSpeed(GroundRollMotionRatio);
    if (startsRunning && std::abs(Velocity->x) >= minSpeedForRoll) agent.SetTrigger("GroundRoll");
}

// Called when the runner has left the ground. If the runner stood, ran or turned, it falls now.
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

// Called at the end of a step, with the velocity that was intended for the step. Handles sliding along walls,
// and calls the callback that was set with SetOnCollisionAction.
void OVNetworkCharacterController::OnCollisionAction(CollisionFlags flags, Vector3 intendedVelocity) {
    HandleWallSlide(flags, intendedVelocity);
    const CollisionAction action = std::exchange(_onCollisionAction, {});  // is called only once
    if (action) action(flags, intendedVelocity);
}

// Starts, continues or ends sliding along a wall.
void OVNetworkCharacterController::HandleWallSlide(CollisionFlags flags, Vector3 velocityBeforeHit) {
    OVHeroController& agent = *_heroController;
    const bool isSliding = agent.MovementState == WallSliding;
    if (!isSliding && !(flags & CollisionFlags::Sides)) return;

    const CastHit wall = FindWall();
    const bool isWallForSliding = wall && wall.Other->Object().Tag() == "WallArea";
    if (isWallForSliding) {
        Vector3 slideVelocity = Velocity;
        if (!isSliding) slideVelocity = {0, InitialWallSpeed(velocityBeforeHit)};
        agent.MovementState = WallSliding;
        Velocity = {slideVelocity.x, BrakeOnWall(slideVelocity.y)};
        WallDirection = -wall.Normal;
    } else if (isSliding && wall) {  // the wall goes on, but runners can't slide along this part
        agent.MovementState = Falling;
    } else if (isSliding) {
        HandleWallEnd();
    }
}

// Looks for a wall beside the middle of the runner's body, first on the right and then on the left. Returns
// an empty hit if there is none.
CastHit OVNetworkCharacterController::FindWall() const {
    const Vector3 middle = Object().Position() + _controller->Offset();
    const float reach = _controller->Radius() + 0.5f;
    const CastHit right = Raycast(middle, Vector3::Right(), reach, GroundLayer());
    return right ? right : Raycast(middle, -Vector3::Right(), reach, GroundLayer());
}

// Returns the vertical speed with which a runner who hits a wall starts to slide along it.
float OVNetworkCharacterController::InitialWallSpeed(Vector3 velocityBeforeHit) const {
    const float horizontalSpeed = std::abs(velocityBeforeHit.x);
    const float verticalSpeed = velocityBeforeHit.y;
    if (IsGrounded) return std::max(horizontalSpeed, GroundToWallSpeed);
    const bool isRising = verticalSpeed > 0;
    return isRising ? std::max(verticalSpeed, horizontalSpeed) * WallToWallSpeedRatio : verticalSpeed;
}

// Returns the vertical speed on a wall after the friction of one tick.
float OVNetworkCharacterController::BrakeOnWall(float speed) const {
    const bool isRising = speed > 0;
    const float brake = (isRising ? WallClimbFriction : WallSlideFriction) * Runner().DeltaTime();
    return isRising ? std::max(speed - brake, 0.f) : std::min(speed + brake, 0.f);
}

// Called when the runner's middle has passed the upper or lower end of the wall. The runner stays on the wall
// while its feet still touch it. After that, a runner who moves up climbs onto the edge.
void OVNetworkCharacterController::HandleWallEnd() {
    const Vector3 towardsWall = WallDirection;
    const bool feetTouchWall =
        bool(Raycast(Object().Position(), towardsWall, _controller->Radius() + 0.5f, GroundLayer()));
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
