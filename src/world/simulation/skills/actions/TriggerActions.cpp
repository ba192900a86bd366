#include "simulation/skills/actions/TriggerActions.h"

#include "simulation/actor/OVObject.h"

namespace Orvanta {

// Drops the target when the owner has come close to it, or when the owner or the target is gone.
void TriggerDash::Update() {
    if (!_scanTarget) return;
    const bool isTargetValid = _triggerData.owner && _scanTarget->IsActivated() && !_scanTarget->IsDead();
    if (!isTargetValid) {
        _scanTarget = {};
        return;
    }
    const Vector3 toTarget =
        _scanTarget->Object().Position() - _triggerData.owner->Agent().Object().Position();
    const float horizontalDistance = std::hypot(toTarget.x, toTarget.z);
    const bool hasReachedTarget = horizontalDistance < MINIMUM_TARGET_DISTANCE;
    if (hasReachedTarget) _scanTarget = {};
}

}  // namespace Orvanta
