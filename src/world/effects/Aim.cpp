#include "effects/Aim.h"

#include "data/effects/EffectData.h"
#include "effects/BestPlaced.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

static Agent* NearestAhead(const Agent& owner) {
    auto* eyes = owner.Object().GetInChildren<TargetDetector>();
    if (!eyes) return nullptr;
    eyes->ScanForTargets();
    for (const Ref<OVObject>& target : eyes->PotentialTargets())
        if (target->Agent().IsTargetOn()) return &target->Agent();
    return nullptr;
}

Agent* FindTarget(const EffectData& effect, const Agent& owner) {
    switch (effect.Aim) {
        case AimType::Leader:
            return BestPlaced(owner.GetPlayerRef());
        case AimType::NearestAhead:
            return NearestAhead(owner);
        default:
            return nullptr;
    }
}

}  // namespace Orvanta
