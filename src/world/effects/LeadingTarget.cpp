/*
 * Goes through all runners once and keeps the one with the lowest Rank among those that pass the
 * filters.
 */
#include "effects/LeadingTarget.h"

#include <limits>

#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

Agent* LeadingTarget(PlayerRef ignored) {
    const Vector3 anyCenter;
    // Every distance is within infinity, so the center doesn't matter.
    constexpr float unlimitedRadius = std::numeric_limits<float>::infinity();
    return LeadingTarget(ignored, anyCenter, unlimitedRadius);
}

Agent* LeadingTarget(PlayerRef ignored, Vector3 center, float radius) {
    OVHeroController* best = nullptr;
    for (OVHeroController* runner : AgentManager::AllAgents()) {
        const bool isTarget = runner->GetPlayerRef() != ignored && !runner->IsDead() && runner->IsTargetOn();
        const bool isInReach = Distance(runner->Object().Position(), center) <= radius;
        // With ranks 3, 1 and 2 the second runner is kept. At equal ranks the earlier one stays.
        const bool isFartherAhead = !best || runner->Rank < best->Rank;
        if (isTarget && isInReach && isFartherAhead) best = runner;
    }
    return best;
}

}  // namespace Orvanta
