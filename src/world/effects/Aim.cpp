#include "effects/Aim.h"

#include <algorithm>

#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/BestPlaced.h"
#include "effects/thrown/Seeker.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

// A creature that he sees, unless a runner is nearer to where he aims.
static Agent* NearestAhead(const Agent& owner, Vector2 aim) {
    auto* eyes = owner.Object().GetInChildren<TargetDetector>();
    if (!eyes) return nullptr;
    const Vector3 aimed = eyes->AimPoint(aim), from = eyes->Center(), ahead = owner.Object().Forward();
    const auto away = [&](const Agent& agent) { return (agent.Object().Position() - from - aimed).Length(); };
    Agent* nearest = nullptr;
    eyes->ScanForTargets(aimed);
    for (const Ref<OVObject>& target : eyes->PotentialTargets())
        if (!nearest && target->Agent().IsTargetOn()) nearest = &target->Agent();
    for (Agent* npc : NpcsNear(from))
        if (Dot(npc->Object().Position() - from, ahead) > 0 && (!nearest || away(*npc) < away(*nearest)))
            nearest = npc;
    return nearest;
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
