#include "effects/Aim.h"

#include <algorithm>

#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/BestPlaced.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

static Agent* NearestAhead(const Agent& owner, Vector2 aim) {
    auto* eyes = owner.Object().GetInChildren<TargetDetector>();
    if (!eyes) return nullptr;
    eyes->ScanForTargets(eyes->AimPoint(aim));
    for (const Ref<OVObject>& target : eyes->PotentialTargets())
        if (target->Agent().IsTargetOn()) return &target->Agent();
    return nullptr;
}

Agent* FindTarget(const EffectData& effect, const Agent& owner, Vector2 aim) {
    switch (effect.Aim) {
        case AimType::Leader:
            return BestPlaced(owner.GetPlayerRef());
        case AimType::NearestAhead:
            return NearestAhead(owner, aim);
        default:
            return nullptr;
    }
}

bool CanAim(const SkillData& skill) {
    return std::ranges::any_of(skill.EffectIds, [](int id) {
        const EffectData* effect = DataManager::EffectData.Find(id);
        return effect && effect->Aim == AimType::NearestAhead;
    });
}

}  // namespace Orvanta
