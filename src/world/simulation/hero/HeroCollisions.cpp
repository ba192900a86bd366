#include "collision/CapsuleMover.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

// These functions set the runner's velocity after a collision. They do so in a callback at the end of the
// movement step, because the step itself first overwrites the velocity. `intended` is the velocity before the
// collision.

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
    const bool jumpsOrFalls =
        MovementState == MovementStates::Jumping || MovementState == MovementStates::Falling;
    if (isSlantedCeiling && jumpsOrFalls && IsInAir()) KeepVelocityAfterCollision(*_cc);
}

// Ends the swing if the runner has hit a slope, a wall ahead or a ceiling. A wall stops the runner. On a
// slope, the runner keeps the horizontal velocity, and at a ceiling the whole velocity.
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
