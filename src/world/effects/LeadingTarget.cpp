#include "effects/LeadingTarget.h"

#include <limits>

#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

Agent* LeadingTarget(PlayerRef besides) {
    return LeadingTarget(besides, {}, std::numeric_limits<float>::infinity());
}

Agent* LeadingTarget(PlayerRef besides, Vector3 near, float reach) {
    OVHeroController* best = nullptr;
    for (OVHeroController* runner : AgentManager::AllAgents())
        if (runner->GetPlayerRef() != besides && !runner->IsDead() && runner->IsTargetOn() &&
            (runner->Object().Position() - near).Length() <= reach && (!best || runner->Rank < best->Rank))
            best = runner;
    return best;
}

}  // namespace Orvanta
