/*
 * Keeps one list of pointers to the runners per game instance and answers who leads, how many are
 * alive and where they are. AddAgent and RemoveAgent maintain the list. The lookups scan it from
 * the front, so its order decides between equal matches. AllAgents hands out the list itself, so a
 * caller can reorder it.
 */
#include "match/players/AgentManager.h"

#include <algorithm>

#include "core/GameInstance.h"
#include "foundations/DebugPrint.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta::AgentManager {

namespace {
PerGameInstance<std::vector<OVHeroController*>> _allAgents;
}

std::vector<OVHeroController*>& AllAgents() {
    return *_allAgents;
}

void AddAgent(OVHeroController& agent) {
    const PlayerRef player = agent.GetPlayerRef();
    DebugPrint::Log("AgentManager", "Agent Added {0}", player);
    // Adding id 4 to 1, 3, 5 puts it before 5. If the list is sorted by rank, such as 5, 1, it
    // also goes before the 5.
    const auto firstWithHigherId = std::find_if(_allAgents->begin(), _allAgents->end(),
        [player](const OVHeroController* other) { return other->GetPlayerRef().Id() > player.Id(); });
    _allAgents->insert(firstWithHigherId, &agent);
}

void RemoveAgent(OVHeroController& agent) {
    if (std::erase(*_allAgents, &agent))
        DebugPrint::Log("AgentManager", "Agent Removed  {0}", agent.GetPlayerRef());
}

void ResetAgentManager() {
    DebugPrint::Log("AgentManager", "Clearing Agent Manager");
    _allAgents->clear();
}

void DespawnAll() {
    const std::vector<OVHeroController*> all = *_allAgents;  // despawning changes the original
    for (OVHeroController* agent : all) agent->DespawnObject();
}

void StandStill() {
    for (OVHeroController* agent : *_allAgents) {
        agent->Controllable = false;
        agent->NetworkCC().Reset();
    }
}

OVHeroController* Get(PlayerRef player) {
    for (OVHeroController* agent : *_allAgents)
        if (agent->GetPlayerRef() == player) return agent;
    return nullptr;
}

OVHeroController* GetFirstAliveAgent() {
    OVHeroController* leader = nullptr;
    for (OVHeroController* agent : *_allAgents) {
        // A smaller Rank is better; on equal ranks, the runner earlier in the list stays the
        // leader.
        const bool isFartherAhead = !leader || agent->Rank < leader->Rank;
        if (agent->IsActivated() && isFartherAhead) leader = agent;
    }
    return leader;
}

int AgentsAlive() {
    return int(std::count_if(_allAgents->begin(), _allAgents->end(),
        [](const OVHeroController* agent) { return agent->IsActivated(); }));
}

Vector3 GetMiddle() {
    Vector3 sum;
    for (const OVHeroController* agent : *_allAgents)
        if (agent->IsActivated()) sum += agent->Object().Position();
    // Dividing by at least 1 avoids a division by zero when nobody is alive.
    return sum / float(std::max(AgentsAlive(), 1));
}

Vector2 GetSpread() {
    std::vector<float> x, y;
    for (const OVHeroController* agent : *_allAgents) {
        if (!agent->IsActivated()) continue;
        x.push_back(agent->Object().Position().x);
        y.push_back(agent->Object().Position().y);
    }
    // The maximum of an empty range is undefined. Otherwise, positions (1, 5) and (4, 2) give the
    // spread (3, 3).
    if (x.empty()) return {};
    return {std::ranges::max(x) - std::ranges::min(x), std::ranges::max(y) - std::ranges::min(y)};
}

// Also finds runners who aren't activated, unlike GetFirstAliveAgent.
OVHeroController* GetAgentFromRank(int rank) {
    for (OVHeroController* agent : *_allAgents)
        if (agent->Rank == rank) return agent;
    return nullptr;
}

}  // namespace Orvanta::AgentManager
