#include "collision/CapsuleMover.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

// Called during the sweep of the movement step. When the sweep ends, it overwrites the velocity. So this
// function passes changes of the velocity to SetOnCollisionAction, which applies them after the sweep.
void OVHeroController::OnMoverHit(const MoverHit& hit) {
    const GameObject& other = hit.Other->Object();
    if (other.GetLayer() != Layer("Ground") || other.Tag() == "WallArea") return;
    if (_wireAbility->WireState == WireStates::HookedWire) return CollideOnWire(hit.Normal);
    // Hitting a slanted ceiling doesn't slow the runner down.
    const bool isSlantedCeiling = hit.Normal.y > -0.8f && hit.Normal.y < -0.5f;
    const bool canRise = MovementState == MovementStates::Jumping || MovementState == MovementStates::Falling;
    if (isSlantedCeiling && canRise && IsInAir())
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 intended) { _cc->Velocity = intended; });
}

// A runner who swings into a slope, a wall or a ceiling loses the wire.
void OVHeroController::CollideOnWire(Vector3 normal) {
    const bool isWallAhead = Dot(Object().Forward(), normal) < -0.9f;
    const bool isCeiling = normal.y < -0.7f;
    if (_cc->OnSlope()) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 intended) {
            _cc->Velocity = {intended.x, 0};
        });
    } else if (isWallAhead) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3) { _cc->Velocity = {}; });
    } else if (isCeiling && IsInAir()) {
        _cc->SetOnCollisionAction([this](CollisionFlags, Vector3 intended) { _cc->Velocity = intended; });
    } else {
        return;
    }
    CancelWire();
}

bool OVHeroController::IsInAir() const {
    return !(_cc->Controller().Flags() & CollisionFlags::Below) && !_cc->IsGrounded;
}

}  // namespace Orvanta
