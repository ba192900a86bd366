#include "collision/CapsuleMover.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

// These functions choose the runner's velocity after a collision. They set it only after the current sweep,
// because the end of the sweep overwrites the velocity. `intended` is the velocity before the collision.

static void StopAfterCollision(OVNetworkCharacterController& mover) {
    mover.SetOnCollisionAction([&mover](CollisionFlags, Vector3 /*intended*/) { mover.Velocity = {}; });
}

static void KeepVelocityAfterCollision(OVNetworkCharacterController& mover) {
    mover.SetOnCollisionAction([&mover](CollisionFlags, Vector3 intended) { mover.Velocity = intended; });
}

static void KeepHorizontalVelocityAfterCollision(OVNetworkCharacterController& mover) {
    mover.SetOnCollisionAction([&mover](CollisionFlags, Vector3 intended) {
        mover.Velocity = {intended.x, 0};
    });
}

// Called when the runner collides with something solid.
void OVHeroController::OnMoverHit(const MoverHit& hit) {
    const GameObject& other = hit.Other->Object();
    if (other.GetLayer() != Layer("Ground") || other.Tag() == "WallArea") return;
    if (_wireAbility->WireState == WireStates::HookedWire) return CollideOnWire(hit.Normal);
    // Hitting a slanted ceiling doesn't slow the runner down.
    const bool isSlantedCeiling = hit.Normal.y > -0.8f && hit.Normal.y < -0.5f;
    const bool canRise = MovementState == MovementStates::Jumping || MovementState == MovementStates::Falling;
    if (isSlantedCeiling && canRise && IsInAir()) KeepVelocityAfterCollision(*_cc);
}

// A runner who swings into a slope, a wall or a ceiling loses the wire. Other contacts don't end the swing.
// Only a wall stops the runner: on a slope, the horizontal motion goes on, and a ceiling doesn't slow the
// runner down.
void OVHeroController::CollideOnWire(Vector3 normal) {
    const bool isWallAhead = Dot(Object().Forward(), normal) < -0.9f;
    const bool isCeiling = normal.y < -0.7f;
    if (_cc->OnSlope())
        KeepHorizontalVelocityAfterCollision(*_cc);
    else if (isWallAhead)
        StopAfterCollision(*_cc);
    else if (isCeiling && IsInAir())
        KeepVelocityAfterCollision(*_cc);
    else
        return;
    CancelWire();
}

bool OVHeroController::IsInAir() const {
    return !(_cc->Controller().Flags() & CollisionFlags::Below) && !_cc->IsGrounded;
}

}  // namespace Orvanta
