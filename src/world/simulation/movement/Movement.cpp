#include <algorithm>

#include "collision/CapsuleMover.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/movement/Stride.h"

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
    Stride now = BeginStride();
    const bool isBoosted = IsStartInstantBoost && !now.slopeLanding;
    if (IsForcedMovement || isBoosted) {
        FaceBoost(now);
    } else {
        Fall(now);
        Jump(now);
        LimitSpeed(now);
        Steer(now);
        LeanOnGroundOrWall(now);
        Face(now);
    }
    const Vector3 velocity{now.speed, now.rise, now.velocity.z};
    const CollisionFlags flags = Sweep(now, velocity);
    FindGround(now, velocity, flags);
    IsRamp =
        now.onSlope && IsRamp && IsGrounded && _agent->MovementState == Running && now.slopeDirection.y < 0;
    OnCollisionAction(flags, velocity);
}

Stride OVNetworkCharacterController::BeginStride() {
    Stride now;
    now.seconds = Runner().DeltaTime();
    now.from = Object().Position();
    now.velocity = Velocity;
    now.state = _agent->MovementState;
    now.forward = Object().Forward().x;
    now.grounded = IsGrounded;
    now.onSlope = OnSlope(true);
    now.slopeLanding = now.onSlope && now.grounded && Fields.BeforeGroundState == Falling;
    now.slopeDirection = GetSlopeDirection({now.forward, 0});
    now.input = InputDirection;
    now.speed = now.velocity.x;
    now.rise = now.grounded ? std::max(now.velocity.y, 0.f) : now.velocity.y;
    return now;
}

void OVNetworkCharacterController::Fall(Stride& now) const {
    now.rise -= now.seconds * Gravity * GravityRatio;
    if (Gravity * now.rise < 0) now.rise = std::clamp(now.rise, -FallMaxSpeed, FallMaxSpeed);
}

// ------------------------------------------------------------------------------------------- jumps

void OVNetworkCharacterController::Jump(Stride& now) {
    const bool wallJump = now.Is(WallJumping);
    if (!wallJump && !now.Is(Jumping)) return;
    if (!JumpTimer->Running()) StartJump(now, wallJump);
    if (JumpTimer->Expired()) return EndJump();
    now.speed += (wallJump ? WallJumpHorizontalAccel : JumpHorizontalAccel) * JumpDirection->x;
    now.rise += wallJump ? WallJumpVerticalAccel : JumpVerticalAccel;
}

void OVNetworkCharacterController::StartJump(Stride& now, bool wallJump) {
    const int count = JumpedCount;
    JumpTimer = TickTimer::FromSeconds(count == 0 ? SingleJumpMaxDuration : DoubleJumpMaxDuration);

    float push = 0;
    if (wallJump) {
        JumpDirection = -WallDirection.Get();
        push = std::min(
            WallJumpHorizontalMaxSpeed, std::max(WallJumpInitHorizontalSpeed, std::abs(now.velocity.y)));
        now.rise = WallJumpInitVerticalSpeed;
    } else {
        JumpDirection = RunDirection(now.velocity.x);
        push = count == 0 ? SingleJumpInitHorizontalSpeed : 0;
        now.rise = count == 0 ? SingleJumpInitVerticalSpeed : DoubleJumpInitVerticalSpeed;
        if (now.grounded) now.rise += std::max(0.f, now.velocity.y) * SlopeJumpRatio;
    }
    now.speed += push * JumpDirection->x;

    // The second jump goes where the player steers, if the runner is slow or moves the other way.
    const bool turns =
        std::abs(now.velocity.x) < DoubleJumpInitHorizontalSpeed || now.velocity.x * now.input.x <= 0;
    if (!wallJump && count > 0 && now.input.x != 0 && turns) {
        JumpDirection = {Sign(now.input.x), 0};
        now.speed = JumpDirection->x * DoubleJumpInitHorizontalSpeed;
    }

    // A runner who has been in the air for longer than GroundToAirDelay can only jump once.
    const bool late =
        !wallJump && !now.onSlope && !now.grounded && Fields.GroundDelayTimer.ExpiredOrNotRunning();
    if (!NpcJump) JumpedCount = late ? JumpMaxCount : count + 1;
    NpcJump = false;
}

Vector3 OVNetworkCharacterController::RunDirection(float speed) const {
    return {speed != 0 ? std::nearbyint(speed) : std::trunc(Object().Forward().x), 0};
}

void OVNetworkCharacterController::EndJump() {
    _agent->MovementState = JumpingEnd;
}

// ------------------------------------------------------------------------------------------- speed

void OVNetworkCharacterController::LimitSpeed(Stride& now) {
    float speed = std::abs(now.speed);
    if (now.slopeLanding) {
        Fields.BeforeGroundState = _agent->MovementState;
        now.limit = CalcMaxSpeed(MaxSpeedType::Slope, speed, CurSlopeMaxSpeed(), SlopeMaxSpeedLerpSpeed,
            [&] { SlopeBoost(now, speed); });
    } else if (now.grounded) {
        now.limit = CalcMaxSpeed(MaxSpeedType::Ground, speed, CurGroundMaxSpeed(), GroundMaxSpeedLerpSpeed);
    } else {
        now.limit = CalcMaxSpeed(MaxSpeedType::Air, speed, CurAirMaxSpeed(), AirMaxSpeedLerpSpeed);
    }
    const bool leftSlope = Fields.LimitedBy == MaxSpeedType::Slope && !(now.onSlope && now.grounded);
    const bool leftAir = Fields.LimitedBy == MaxSpeedType::Air && now.grounded;
    if (leftSlope || leftAir) Fields.LimitedBy = MaxSpeedType::Ground;
}

// Returns the speed limit for this tick. A runner above its limit slows down gradually: the limit is then the
// current speed, reduced by `lerpSpeed` per second. Calls `startAction` when this type of limit starts to
// apply.
float OVNetworkCharacterController::CalcMaxSpeed(MaxSpeedType type, float& currentSpeed, float speedLimit,
    float lerpSpeed, const std::function<void()>& startAction) {
    if (std::exchange(Fields.LimitedBy, type) != type && startAction) startAction();
    if (currentSpeed - speedLimit <= 0.001f) return speedLimit;
    return currentSpeed = std::max(speedLimit, currentSpeed - Runner().DeltaTime() * lerpSpeed);
}

// Converts a part of the falling speed into speed along the slope.
void OVNetworkCharacterController::SlopeBoost(Stride& now, float& speed) {
    const float fall = std::abs(now.velocity.y);
    if (fall <= SlopeBoostThreshold) return;
    const bool downhill = now.slopeDirection.y < 0;
    const bool uphillFromRest = now.slopeDirection.y > 0 && now.speed == 0;
    if (!downhill && !uphillFromRest) return;
    speed = std::min(speed + fall * SlopeBoostRatio, CurMaxSpeed());
    const float direction = downhill ? now.forward : -Sign(now.slopeDirection.x);
    now.speed = speed * direction;
    if (!downhill) now.input = {direction, 0};
    IsRamp = true;
}

void OVNetworkCharacterController::Steer(Stride& now) {
    const bool parrying = now.Is(Parrying);
    const float input = now.input.x;
    if (!now.HasInput()) {
        if (!parrying) {
            const float friction = now.grounded ? GroundFriction : AirFriction;
            now.speed -= now.speed * std::clamp(now.seconds * friction, 0.f, 1.f);
            if (std::abs(now.speed) < IdleHorizontalThreshold) now.speed = 0;
        }
    } else {
        if (!parrying || !now.grounded) {
            if (now.velocity.x * input < 0)
                now.speed += now.seconds * input * (now.grounded ? GroundDeceleration : AirDeceleration);
            else if (std::abs(now.speed) < now.limit)
                now.speed += now.seconds * input * (now.grounded ? CurGroundAccel() : CurAirAccel());
        }
        if (std::abs(now.speed) < HorizontalSpeedMin) now.speed = HorizontalSpeedMin * Sign(now.speed);
    }
    now.speed = std::clamp(now.speed, -now.limit, now.limit);
    if (parrying && now.grounded)
        SlideOnGround(now);
    else
        SlideDirection = {};
}

void OVNetworkCharacterController::SlideOnGround(Stride& now) {
    if (IsZero(SlideDirection))
        SlideDirection = now.input.x != 0 ? Vector3(now.input) : Vector3{Sign(now.forward), 0};
    const float direction = SlideDirection->x;
    now.speed -= now.seconds * direction * SlideBrake;
    now.speed = direction * std::max(0.f, now.speed * direction);
    if (std::abs(now.speed) < SlideEndThreshold) now.speed = 0;
}

void OVNetworkCharacterController::LeanOnGroundOrWall(Stride& now) const {
    if (now.Is(WallSliding)) {
        now.speed = 0;
        now.rise = std::max(now.rise, Climbing ? 0 : WallSlidingMaxSpeed);
    } else if (now.grounded && !now.Is(Jumping) && !now.Is(WallJumping) && Fields.Below.Found &&
               !LeavesGround(now)) {
        now.rise -= std::max(now.velocity.y, 0.f);  // the sweep follows the ground by itself
    }
}

// ------------------------------------------------------------------------------------------ facing

static void TurnTo(GameObject& object, float x, float share) {
    static const Quaternion right = Quaternion::Look({1, 0}), left = Quaternion::Look({-1, 0});
    const Quaternion wanted = x > 0 ? right : left;
    if (x != 0 && object.Rotation() != wanted)
        object.SetRotation(Slerp(object.Rotation(), wanted, std::clamp(share, 0.f, 1.f)));
}

void OVNetworkCharacterController::Face(const Stride& now) {
    float x = now.input.x;
    if (now.Is(WallSliding) || now.Is(WallJumping))
        x = -WallDirection->x;
    else if (now.Is(Jumping) && !IsZero(JumpDirection))
        x = JumpDirection->x;
    else if (now.Is(Parrying) && now.grounded)
        x = SlideDirection->x;
    TurnTo(Object(), x, now.seconds * RotationSpeed);
}

void OVNetworkCharacterController::FaceBoost(const Stride& now) {
    if (!IsStartInstantBoost) return;
    const float x = IsZero(BoostDirection.Get()) ? now.input.x : BoostDirection->x;
    if (x == 0) return;
    TurnTo(Object(), x, now.seconds * RotationSpeed);
    Fields.AutoRunDirection = {x, 0};
}

// ------------------------------------------------------------------------------------------- sweep

CollisionFlags OVNetworkCharacterController::Sweep(const Stride& now, Vector3 velocity) {
    const CollisionFlags flags =
        velocity == Vector3{} ? CollisionFlags::None : _controller->Move(velocity * now.seconds);
    const Vector3 to = Object().Position();
    Fields.MoveDistance += Distance(to, now.from);
    if (to.z != 0) Object().SetPosition({to.x, to.y});

    // The new velocity is the actual movement, without what steps and solids have added by lifting and
    // pushing the runner. Only following a slope can make it faster than `velocity`.
    const bool onSlope = Fields.Below.Found && Fields.Below.Angle > 1;
    Vector3 moved = now.seconds > 0 ? (to - now.from) / now.seconds : Vector3{};
    if (!onSlope) moved.y = std::min(moved.y, std::max(velocity.y, 0.f));
    const bool runs = _controller->IsGrounded() && std::abs(moved.x) <= std::abs(velocity.x) + 0.01f;
    if (!(onSlope && runs) && moved.LengthSquared() > velocity.LengthSquared()) moved = velocity;
    Velocity = moved;
    return flags;
}

}  // namespace Orvanta
