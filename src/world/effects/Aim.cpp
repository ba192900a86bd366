/*
 * Picks the agent at which an effect aims by itself. Depending on the effect's AimType, this is
 * the leading runner other than the owner's, or the nearest agent ahead, measured from a point
 * that the stick moves away from the detector's center. Other aim types give null.
 */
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
    auto* detector = owner.Object().GetInChildren<TargetDetector>();
    if (!detector) return nullptr;
    std::vector<Agent*> candidates;
    detector->ScanForTargets();
    for (const Ref<OVObject>& runnerAhead : detector->PotentialTargets()) {
        const bool canBeTargeted = runnerAhead->Agent().IsTargetOn();
        if (canBeTargeted) candidates.push_back(&runnerAhead->Agent());
    }
    // Runners come from the detector's scan, but creatures from a separate search around its
    // center, so they need their own test for being ahead.
    for (Agent* npc : NpcsNear(detector->Center()))
        if (detector->IsAhead(npc->Object().Position())) candidates.push_back(npc);
    const Vector3 aimedPoint = detector->Center() + detector->AimOffset(aim);
    // For an empty list min_element returns end(), which becomes null below. At equal distances
    // the first candidate wins, so a runner goes before a creature.
    const auto nearest = std::ranges::min_element(candidates, {},
        [aimedPoint](const Agent* agent) { return Distance(aimedPoint, agent->Object().Position()); });
    return nearest == candidates.end() ? nullptr : *nearest;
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

// One effect with this aim type is enough. Ids without a row in the table are skipped.
bool CanAim(const SkillData& skill) {
    return std::ranges::any_of(skill.EffectIds, [](int id) {
        const EffectData* effect = DataManager::EffectData.Find(id);
        return effect && effect->Aim == AimType::NearestAhead;
    });
}

}  // namespace Orvanta
