#include "simulation/skills/actions/TriggerActions.h"

#include "simulation/actor/OVObject.h"

namespace Orvanta {

void TriggerDash::Update() {
    if (!_scanTarget) return;
    const bool isThere = _triggerData.owner && _scanTarget->IsActivated() && !_scanTarget->IsDead();
    const Vector3 way =
        isThere ? _scanTarget->Object().Position() - _triggerData.owner->Agent().Object().Position()
                : Vector3{};
    if (std::hypot(way.x, way.z) < MINIMUM_TARGET_DISTANCE) _scanTarget = {};
}

}  // namespace Orvanta
