#include "match/players/AgentManager.h"

#include <algorithm>

#include "core/Peer.h"

#include "foundations/DebugPrint.h"
#include "network/NetworkObject.h"

namespace Orvanta::AgentManager {

namespace {
const PerPeer<std::vector<IAgent*>> _allAgents;
}

std::vector<IAgent*>& AllAgents() {
    return *_allAgents;
}

void AddAgent(IAgent& agent) {
    const PlayerRef player = agent.GetPlayerRef();
    DebugPrint::Log("AgentManager", "Agent Added {0}", player);
    const auto next = std::find_if(_allAgents->begin(), _allAgents->end(),
        [player](const IAgent* other) { return other->GetPlayerRef().Id() > player.Id(); });
    _allAgents->insert(next, &agent);
}

void RemoveAgent(IAgent& agent) {
    if (std::erase(*_allAgents, &agent))
        DebugPrint::Log("AgentManager", "Agent Removed  {0}", agent.GetPlayerRef());
}

void ResetAgentManager() {
    DebugPrint::Log("AgentManager", "Clearing Agent Manager");
    _allAgents->clear();
}

IAgent* Get(PlayerRef player) {
    for (IAgent* agent : *_allAgents)
        if (agent->GetPlayerRef() == player) return agent;
    return nullptr;
}

IAgent* GetFirstAliveAgent() {
    for (IAgent* agent : *_allAgents)
        if (agent->IsActivated()) return agent;
    return nullptr;
}

int AgentsAlive() {
    return int(std::count_if(
        _allAgents->begin(), _allAgents->end(), [](const IAgent* agent) { return agent->IsActivated(); }));
}

IAgent* GetAgentFromRank(int rank) {
    for (IAgent* agent : *_allAgents)
        if (agent->GetRank() == rank) return agent;
    return nullptr;
}

}  // namespace Orvanta::AgentManager
