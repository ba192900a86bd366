#include <algorithm>

#include "collision/CapsuleMover.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/movement/StepState.h"

namespace Orvanta {

namespace {

float Sign(float value) {
    return value >= 0 ? 1.f : -1.f;
}

bool IsZero(Vector3 vector) {
    return vector.LengthSquared() < 1e-10f;
}

}  // namespace

void OVNetworkCharacterController::Step() {
    UpdateNetwork();
    if (_heroController) _heroController->ApplyMovementInput();
    Move();
}

void OVNetworkCharacterController::Move() {
    StepState step = BeginStep();
    // In a forced movement, such as a swing on the wire, something else sets the velocity. During an instant
    // boost, the velocity stays the same, but a landing on a slope can boost the runner further.
    const bool isInstantBoost = IsStartInstantBoost;
    const bool keepsVelocity = IsForcedMovement || (isInstantBoost && !step.hasLandedOnSlope);
    if (keepsVelocity) {
        if (isInstantBoost) FaceBoostDirection(step);
    } else {
        ApplyGravity(step);
        Jump(step);
        if (step.hasLandedOnSlope)
            HandleSlopeLanding(step);  // boosts the runner, and sets another speed limit
        else
            SetSpeedLimit(step);
        Steer(step);
        StayOnGroundOrWall(step);
        UpdateFacing(step);
    }
    const Vector3 intendedVelocity{step.speedX, step.speedY, step.startVelocity.z};
    const CollisionFlags flags = Sweep(step, intendedVelocity);
    UpdateGrounded(step, intendedVelocity, flags);
    EndSlopeRunIfOver(step);
    OnCollisionAction(flags, intendedVelocity);
}

StepState OVNetworkCharacterController::BeginStep() {
    StepState step;
    step.seconds = Runner().DeltaTime();
    step.startPosition = Object().Position();
    step.startVelocity = Velocity;
    step.state = _agent->MovementState;
    step.facing = Object().Forward().x;
    step.grounded = IsGrounded;
    step.onSlope = OnSlope();
    step.hasLandedOnSlope = step.onSlope && step.grounded && Fields.HasJustLandedOnSlope;
    step.forwardOnSlope = GetSlopeDirection({step.facing, 0});
    step.climbSpeed = step.grounded ? std::max(step.startVelocity.y, 0.f) : 0;
    step.input = InputDirection;
    step.speedX = step.startVelocity.x;
    step.speedY = step.grounded ? step.climbSpeed : step.startVelocity.y;
    return step;
}

void OVNetworkCharacterController::ApplyGravity(StepState& step) const {
    step.speedY -= step.seconds * Gravity * GravityRatio;
    const bool isFalling = Gravity * step.speedY < 0;  // also if the gravity is negative
    if (isFalling) step.speedY = std::clamp(step.speedY, -FallMaxSpeed, FallMaxSpeed);
}

// ------------------------------------------------------------------------------------------- jumps

// Starts a jump, or accelerates the runner further during the first moments of a jump.
void OVNetworkCharacterController::Jump(StepState& step) {
    const bool isWallJump = step.Is(WallJumping);
    if (!isWallJump && !step.Is(Jumping)) return;
    if (!JumpTimer->Running()) StartJump(step);
    if (JumpTimer->Expired()) return EndJump();
    step.speedX += (isWallJump ? WallJumpHorizontalAccel : JumpHorizontalAccel) * JumpDirection->x;
    step.speedY += isWallJump ? WallJumpVerticalAccel : JumpVerticalAccel;
}

void OVNetworkCharacterController::StartJump(StepState& step) {
    const bool isFirstJump = JumpedCount == 0;
    JumpTimer = TickTimer::FromSeconds(isFirstJump ? SingleJumpMaxDuration : DoubleJumpMaxDuration);
    if (step.Is(WallJumping)) {
        PushOffWall(step);
    } else if (isFirstJump) {
        PushUp(step, SingleJumpInitVerticalSpeed, SingleJumpInitHorizontalSpeed);
    } else {
        constexpr float noHorizontalPush = 0;
        PushUp(step, DoubleJumpInitVerticalSpeed, noHorizontalPush);
        TurnInAir(step);
    }
    CountJump(step);
}

// Starts a wall jump. The faster the runner moves along the wall, the stronger the push away from it.
void OVNetworkCharacterController::PushOffWall(StepState& step) {
    JumpDirection = -WallDirection.Get();
    const float push = std::min(
        WallJumpHorizontalMaxSpeed, std::max(WallJumpInitHorizontalSpeed, std::abs(step.startVelocity.y)));
    step.speedX += push * JumpDirection->x;
    step.speedY = WallJumpInitVerticalSpeed;
}

// Starts a jump that isn't a wall jump. A runner who runs uphill jumps higher.
void OVNetworkCharacterController::PushUp(StepState& step, float verticalSpeed, float horizontalPush) {
    JumpDirection = TakeOffDirection(step.startVelocity.x);
    step.speedX += horizontalPush * JumpDirection->x;
    step.speedY = verticalSpeed + step.climbSpeed * SlopeJumpRatio;
}

// Makes a second jump go where the player steers, if the runner is slow or moves the other way.
void OVNetworkCharacterController::TurnInAir(StepState& step) {
    const float speed = step.startVelocity.x;
    const float inputX = step.input.x;
    const bool isSlow = std::abs(speed) < DoubleJumpInitHorizontalSpeed;
    const bool movesOtherWay = speed * inputX <= 0;
    if (inputX == 0 || !(isSlow || movesOtherWay)) return;
    JumpDirection = {Sign(inputX), 0};
    step.speedX = JumpDirection->x * DoubleJumpInitHorizontalSpeed;
}

// Counts the jump that starts now in JumpedCount. If the runner has been in the air for longer than
// GroundToAirDelay, this is the last jump until the next landing.
void OVNetworkCharacterController::CountJump(const StepState& step) {
    const bool isFromAir = !step.Is(WallJumping) && !step.onSlope && !step.grounded;
    const bool isLate = isFromAir && Fields.JumpGraceTimer.ExpiredOrNotRunning();
    const bool isBounceOffNpc = NpcJump;  // doesn't count
    if (!isBounceOffNpc) JumpedCount = isLate ? JumpMaxCount : JumpedCount + 1;
    NpcJump = false;
}

// Returns the JumpDirection for a jump at this horizontal speed. Its length isn't 1: x is the rounded speed,
// so that a jump pushes a fast runner forwards more strongly.
Vector3 OVNetworkCharacterController::TakeOffDirection(float speed) const {
    if (speed != 0) return {std::nearbyint(speed), 0};
    return {std::trunc(Object().Forward().x), 0};  // 1 or -1, but 0 while the runner is turning
}

void OVNetworkCharacterController::EndJump() {
    _agent->MovementState = JumpingEnd;
}

// ------------------------------------------------------------------------------------------- speed

// Sets the maximum speed for this step. It differs between the ground and the air.
void OVNetworkCharacterController::SetSpeedLimit(StepState& step) {
    const float speed = std::abs(step.speedX);
    if (step.grounded) {
        Fields.LimitedBy = MaxSpeedType::Ground;
        step.speedLimit = CalcMaxSpeed(speed, CurGroundMaxSpeed(), GroundMaxSpeedLerpSpeed);
    } else {
        Fields.LimitedBy = MaxSpeedType::Air;
        step.speedLimit = CalcMaxSpeed(speed, CurAirMaxSpeed(), AirMaxSpeedLerpSpeed);
    }
}

// Returns the speed limit for this tick. A runner who is faster than `speedLimit` slows down gradually, by
// `lerpSpeed` per second.
float OVNetworkCharacterController::CalcMaxSpeed(
    float currentSpeed, float speedLimit, float lerpSpeed) const {
    constexpr float tolerance = 0.001f;
    if (currentSpeed - speedLimit <= tolerance) return speedLimit;
    return std::max(speedLimit, currentSpeed - Runner().DeltaTime() * lerpSpeed);
}

// Called in the first step after a landing on a slope. Boosts the runner, and sets the maximum speed on a
// slope.
void OVNetworkCharacterController::HandleSlopeLanding(StepState& step) {
    // During an instant boost, only the first landing on a slope boosts the runner further. After this
    // landing, LimitedBy stays Slope until the boost ends.
    const bool hasBoostedAlready = Fields.LimitedBy == MaxSpeedType::Slope;
    Fields.LimitedBy = MaxSpeedType::Slope;
    Fields.HasJustLandedOnSlope = false;
    const float speed = hasBoostedAlready ? std::abs(step.speedX) : BoostDownSlope(step);
    step.speedLimit = CalcMaxSpeed(speed, CurSlopeMaxSpeed(), SlopeMaxSpeedLerpSpeed);
}

// Converts a part of the falling speed into speed down the slope, unless the runner runs uphill. Returns the
// new speed.
float OVNetworkCharacterController::BoostDownSlope(StepState& step) {
    const float speed = std::abs(step.speedX);
    const float fallSpeed = std::abs(step.startVelocity.y);
    const bool facesDownhill = step.forwardOnSlope.y < 0;
    const bool standsFacingUphill = step.forwardOnSlope.y > 0 && speed == 0;
    const bool canBoost = fallSpeed > SlopeBoostThreshold && (facesDownhill || standsFacingUphill);
    if (!canBoost) return speed;
    const float boostedSpeed = std::min(speed + fallSpeed * SlopeBoostRatio, CurMaxSpeed());
    // A runner who stands facing uphill is boosted backwards, and turns around. A runner who faces downhill
    // is boosted forwards, but more weakly while still turning, because `facing` is then between -1 and 1.
    const float downhillX = standsFacingUphill ? -Sign(step.facing) : step.facing;
    step.speedX = boostedSpeed * downhillX;
    if (standsFacingUphill) step.input = {downhillX, 0};
    IsRamp = true;  // starts the animation and the sound of running down a slope
    return boostedSpeed;
}

// Ends the run down a slope that BoostDownSlope has started, when the runner no longer runs downhill.
void OVNetworkCharacterController::EndSlopeRunIfOver(const StepState& step) {
    const bool isOnSlope = step.onSlope && IsGrounded;
    const bool runsDownhill = isOnSlope && _agent->MovementState == Running && step.forwardOnSlope.y < 0;
    if (!runsDownhill) IsRamp = false;
}

// Changes the horizontal speed by the input or by friction. During a parry, there is no friction. On the
// ground, the runner then slides, which has a brake of its own.
void OVNetworkCharacterController::Steer(StepState& step) {
    if (step.HasInput())
        Accelerate(step);
    else if (!step.Is(Parrying))
        ApplyFriction(step);
    step.speedX = std::clamp(step.speedX, -step.speedLimit, step.speedLimit);
    if (step.SlidesInParry())
        SlideOnGround(step);
    else
        SlideDirection = {};
}

// Accelerates an agent that steers, or brakes it if it steers against its motion.
void OVNetworkCharacterController::Accelerate(StepState& step) const {
    const bool steersAgainstMotion = step.startVelocity.x * step.input.x < 0;
    const bool isBelowLimit = std::abs(step.speedX) < step.speedLimit;
    float acceleration = 0;
    if (steersAgainstMotion)
        acceleration = step.grounded ? GroundDeceleration : AirDeceleration;
    else if (isBelowLimit)
        acceleration = step.grounded ? CurGroundAccel() : CurAirAccel();
    if (!step.SlidesInParry()) step.speedX += step.seconds * step.input.x * acceleration;
    // An agent that steers has at least the speed HorizontalSpeedMin. This doesn't keep it from turning
    // around, because one step of braking changes the speed by more than this minimum.
    const bool isTooSlow = std::abs(step.speedX) < HorizontalSpeedMin;
    const float directionOfMotion = Sign(step.speedX);
    if (isTooSlow) step.speedX = directionOfMotion * HorizontalSpeedMin;
}

// Slows down an agent that doesn't steer.
void OVNetworkCharacterController::ApplyFriction(StepState& step) const {
    const float friction = step.grounded ? GroundFriction : AirFriction;
    step.speedX -= step.speedX * std::clamp(step.seconds * friction, 0.f, 1.f);
    if (std::abs(step.speedX) < IdleHorizontalThreshold) step.speedX = 0;
}

// Slows down a runner who slides during a parry. The runner can't turn around meanwhile.
void OVNetworkCharacterController::SlideOnGround(StepState& step) {
    if (IsZero(SlideDirection))
        SlideDirection = step.input.x != 0 ? Vector3(step.input) : Vector3{Sign(step.facing), 0};
    const float direction = SlideDirection->x;
    step.speedX -= step.seconds * direction * SlideBrake;
    step.speedX = direction * std::max(0.f, step.speedX * direction);  // never slides backwards
    if (std::abs(step.speedX) < SlideEndThreshold) step.speedX = 0;
}

// On a wall, limits the speed at which the runner slides. On the ground, removes the upward speed of a runner
// who runs uphill, because the sweep follows the ground by itself. A runner who jumps or takes off keeps it.
void OVNetworkCharacterController::StayOnGroundOrWall(StepState& step) const {
    const bool isJumping = step.Is(Jumping) || step.Is(WallJumping);
    if (step.Is(WallSliding)) {
        step.speedX = 0;
        step.speedY = std::max(step.speedY, Climbing ? 0 : WallSlidingMaxSpeed);
    } else if (step.grounded && !isJumping && Fields.Below.Found && !LeavesGround(step)) {
        step.speedY -= step.climbSpeed;
    }
}

// ------------------------------------------------------------------------------------------ facing

// Turns an object towards the right or, if `directionX` is negative, towards the left. `fraction` is the part
// of the remaining turn that is done now, from 0 to 1.
static void TurnTowards(GameObject& object, float directionX, float fraction) {
    static const Quaternion right = Quaternion::Look({1, 0}), left = Quaternion::Look({-1, 0});
    const Quaternion wanted = directionX > 0 ? right : left;
    if (directionX != 0 && object.Rotation() != wanted)
        object.SetRotation(Slerp(object.Rotation(), wanted, std::clamp(fraction, 0.f, 1.f)));
}

void OVNetworkCharacterController::UpdateFacing(const StepState& step) {
    float directionX = step.input.x;
    if (step.Is(WallSliding) || step.Is(WallJumping))
        directionX = -WallDirection->x;
    else if (step.Is(Jumping) && !IsZero(JumpDirection))
        directionX = JumpDirection->x;
    else if (step.SlidesInParry())
        directionX = SlideDirection->x;
    TurnTowards(Object(), directionX, step.seconds * RotationSpeed);
}

void OVNetworkCharacterController::FaceBoostDirection(const StepState& step) {
    const float directionX = IsZero(BoostDirection.Get()) ? step.input.x : BoostDirection->x;
    if (directionX == 0) return;
    TurnTowards(Object(), directionX, step.seconds * RotationSpeed);
    Fields.AutoRunDirection = {directionX, 0};
}

// ------------------------------------------------------------------------------------------- sweep

// Moves the runner by one step, in which solid colliders can stop it. Returns the sides on which the runner
// has touched them.
CollisionFlags OVNetworkCharacterController::Sweep(const StepState& step, Vector3 velocity) {
    const CollisionFlags flags =
        velocity == Vector3{} ? CollisionFlags::None : _controller->Move(velocity * step.seconds);
    const Vector3 endPosition = Object().Position();
    Fields.MoveDistance += Distance(endPosition, step.startPosition);
    // Runners stay in the plane z = 0.
    if (endPosition.z != 0) Object().SetPosition({endPosition.x, endPosition.y});
    Velocity = ActualVelocity(step, endPosition, velocity);
    return flags;
}

// Returns the velocity at which a sweep has really moved the runner. If that is faster than intended, returns
// the intended velocity: being lifted onto a step or pushed by a solid collider must not make the runner
// faster. Only a runner who follows a slope may become faster.
Vector3 OVNetworkCharacterController::ActualVelocity(
    const StepState& step, Vector3 endPosition, Vector3 intended) const {
    const bool onSlope = Fields.Below.Found && Fields.Below.Angle > 1;
    Vector3 actual = step.seconds > 0 ? (endPosition - step.startPosition) / step.seconds : Vector3{};
    if (!onSlope) actual.y = std::min(actual.y, std::max(intended.y, 0.f));
    const bool followsSlope =
        onSlope && _controller->IsGrounded() && std::abs(actual.x) <= std::abs(intended.x) + 0.01f;
    const bool isFaster = actual.LengthSquared() > intended.LengthSquared();
    return isFaster && !followsSlope ? intended : actual;
}

}  // namespace Orvanta
