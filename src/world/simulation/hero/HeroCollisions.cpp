#include "collision/CapsuleMover.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

// Called during the sweep of the movement step. The sweep sets the velocity when it ends, so changes of the
// velocity wait for SetOnCollisionAction.
void OVHeroController::OnMoverHit(const MoverHit& hit) {
    const GameObject& other = hit.Other->Object();
    if (other.GetLayer() != Layer("Ground") || other.Tag() == "WallArea") return;
    if (_wireAbility->WireState == WireStates::HookedWire) return HitOnWire(hit.Normal);
    // Hitting a slanted ceiling doesn't slow the runner down.
    const bool rises = MovementState == MovementStates::Jumping || MovementState == MovementStates::Falling;
    if (rises && hit.Normal.y > -0.8f && hit.Normal.y < -0.5f && IsInAir())
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 aimed) { _cc->Velocity = aimed; });
}

void OVHeroController::HitOnWire(Vector3 normal) {
    const bool onSlope = _cc->OnSlope(true);
    if (onSlope) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 aimed) { _cc->Velocity = {aimed.x, 0}; });
    } else if (Dot(Object().Forward(), normal) < -0.9f) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3) { _cc->Velocity = {}; });
    } else if (normal.y < -0.7f && IsInAir()) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 aimed) { _cc->Velocity = aimed; });
    } else {
        return;
    }
    CancelWire(false);
}

bool OVHeroController::IsInAir() const {
    return !(_cc->Controller().Flags() & CollisionFlags::Below) && !_cc->IsGrounded;
}

}  // namespace Orvanta
