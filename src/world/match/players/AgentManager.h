#pragma once

#include <vector>

#include "simulation/actor/IAgent.h"

// The runners of the race, on this peer. On the authority the ranking keeps them in the order of the race,
// elsewhere they are in that of their players.

namespace Orvanta::AgentManager {

void AddAgent(IAgent& agent);
void RemoveAgent(IAgent& agent);
void ResetAgentManager();

std::vector<IAgent*>& AllAgents();
IAgent* Get(PlayerRef player);
IAgent* GetFirstAliveAgent();
int AgentsAlive();
IAgent* GetAgentFromRank(int rank);

}  // namespace Orvanta::AgentManager
