#include <numbers>

#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/movement/Stride.h"

namespace Orvanta {

namespace {

const LayerMask& Ground() {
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

MovementFields::Ground OVNetworkCharacterController::ProbeGround() const {
    const Vector3 feet = Object().Position();
    const float aside = _controller->Radius() * Object().Scale().x, up = _controller->Offset().y;
    const float length = _controller->Height() * 0.5f + 1;
    for (const Vector3 from : {feet, feet + Vector3{-aside, up}, feet + Vector3{aside, up}})
        if (const CastHit hit = Raycast(from, -Vector3::Up(), length, Ground()))
            return {true, hit.Normal,
                std::acos(std::clamp(hit.Normal.y, -1.f, 1.f)) * float(180 / std::numbers::pi)};
    return {};
}

// Returns true if the runner takes off: it moves up more steeply than it can run, or the slope that it runs
// up ends ahead.
bool OVNetworkCharacterController::LeavesGround(const Stride& now) const {
    constexpr float steepest = 1.2f;  // rise per distance that a runner can run up
    if (now.velocity.y > std::abs(now.velocity.x) * steepest) return true;
    if (!now.onSlope || now.velocity.y <= 0) return false;
    const float ahead = _controller->Radius() + std::abs(now.speed) * now.seconds;
    const Vector3 above{std::copysign(ahead, now.speed), ahead * steepest + 0.1f};
    return !Raycast(now.from + above, -Vector3::Up(), 2 * above.y, Ground());
}

Vector3 OVNetworkCharacterController::GetSlopeDirection(Vector3 direction) const {
    const Vector3 normal = Fields.Below.Normal;
    return (direction - normal * Dot(direction, normal)).Normalized();
}

void OVNetworkCharacterController::FindGround(Stride& now, Vector3 velocity, CollisionFlags flags) {
    // A steep slope stops the mover like a wall, but counts as ground.
    const bool grounded = _controller->IsGrounded() || (now.onSlope && flags == CollisionFlags::Sides);
    if (grounded == now.grounded) return;
    IsGrounded = grounded;
    if (grounded) {
        now.onSlope = OnSlope(true);
        ChangeGroundMotion(velocity, now.onSlope);
    } else {
        Fields.GroundDelayTimer = TickTimer::FromSeconds(GroundToAirDelay);
        if (!now.onSlope || IsStartInstantBoost) ChangeAirMotion();
    }
}

void OVNetworkCharacterController::ChangeGroundMotion(Vector3 velocity, bool onSlope) {
    OVHeroController& agent = *_heroController;
    const MovementStates state = agent.MovementState;
    if (state == WallSliding) Fields.AutoRunDirection = -WallDirection->xy();
    if (state != HookingWire && state != ShootingWire && state != Parrying && state != Groggy) {
        Fields.BeforeGroundState = onSlope ? Falling : Running;
        agent.MovementState = Running;
    }
    JumpedCount = 0;
    if (onSlope)
        Velocity = {Velocity->x, velocity.y};  // the vertical speed of the fall goes on along the slope
    else if (agent.MovementState == Running && std::abs(Velocity->x) >= FastMotion(GroundRollMotionRatio))
        agent.SetTrigger("GroundRoll");
}

void OVNetworkCharacterController::ChangeAirMotion() {
    OVHeroController& agent = *_heroController;
    const MovementStates state = agent.MovementState;
    if (state != Idle && state != Running && state != Turning) return;
    agent.MovementState = Falling;
    agent.SetTrigger("JumpLoop");
}

float OVNetworkCharacterController::FastMotion(float ratio) const {
    return ratio * (2 * CurMaxSpeed() - GroundFriction);
}

// ------------------------------------------------------------------------------------------- walls

void OVNetworkCharacterController::OnCollisionAction(CollisionFlags flags, Vector3 velocity) {
    HandleWallSlide(flags, velocity);
    if (const CollisionAction action = std::exchange(_onCollisionAction, {})) action(flags, velocity);
}

void OVNetworkCharacterController::HandleWallSlide(CollisionFlags flags, Vector3 velocity) {
    OVHeroController& agent = *_heroController;
    const bool sliding = agent.MovementState == WallSliding;
    if (!sliding && !(flags & CollisionFlags::Sides)) return;

    const Vector3 feet = Object().Position(), middle = feet + _controller->Offset();
    const float length = _controller->Radius() + 0.5f;
    CastHit wall = Raycast(middle, Vector3::Right(), length, Ground());
    if (!wall) wall = Raycast(middle, -Vector3::Right(), length, Ground());

    if (wall && wall.Other->Object().Tag() == "WallArea") {
        float rise = Velocity->y;
        if (!sliding) {
            agent.MovementState = WallSliding;
            const float speed = std::abs(velocity.x);
            if (IsGrounded)
                rise = std::max(speed, GroundToWallSpeed);
            else
                rise = velocity.y > 0 ? std::max(velocity.y, speed) * WallToWallSpeedRatio : velocity.y;
        }
        const float brake = (rise > 0 ? WallClimbFriction : WallSlideFriction) * Runner().DeltaTime();
        rise = rise > 0 ? std::max(rise - brake, 0.f) : std::min(rise + brake, 0.f);
        Velocity = {sliding ? Velocity->x : 0, rise};
        WallDirection = -wall.Normal;
    } else if (sliding && wall) {
        agent.MovementState = Falling;
    } else if (sliding) {
        LeaveWall(feet);
    }
}

// Called when the runner's middle has passed the upper or lower end of the wall. At the upper end, the runner
// climbs onto the edge.
void OVNetworkCharacterController::LeaveWall(Vector3 feet) {
    const Vector3 into = WallDirection;
    if (Raycast(feet, into, _controller->Radius() + 0.5f, Ground())) return;  // the feet still touch the wall
    if (Velocity->y <= 0) {
        _agent->MovementState = Falling;
        return;
    }
    constexpr float ontoTheEdge = 0.2f;
    _controller->Move({into.x * ontoTheEdge, 0});
    Velocity = {};
    _agent->MovementState = Running;
}

}  // namespace Orvanta
