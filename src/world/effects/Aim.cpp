#include "effects/Aim.h"

#include <algorithm>

#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/LeadingTarget.h"
#include "effects/thrown/Seeker.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

// Returns the runner or creature in front of the owner that is nearest to the point at which the player aims.
static Agent* NearestAhead(const Agent& owner, Vector2 aim) {
    auto* eyes = owner.Object().GetInChildren<TargetDetector>();
    if (!eyes) return nullptr;
    std::vector<Agent*> ahead;
    eyes->ScanForTargets();
    for (const Ref<OVObject>& runner : eyes->PotentialTargets())
        if (runner->Agent().IsTargetOn()) ahead.push_back(&runner->Agent());
    for (Agent* npc : NpcsNear(eyes->Center()))
        if (eyes->IsAhead(npc->Object().Position())) ahead.push_back(npc);
    const Vector3 aimed = eyes->Center() + eyes->AimPoint(aim);
    const auto nearest = std::ranges::min_element(
        ahead, {}, [aimed](const Agent* one) { return Distance(aimed, one->Object().Position()); });
    return nearest == ahead.end() ? nullptr : *nearest;
}

Agent* FindTarget(const EffectData& effect, const Agent& owner, Vector2 aim) {
    switch (effect.Aim) {
        case AimType::Leader:
            return LeadingTarget(owner.GetPlayerRef());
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
