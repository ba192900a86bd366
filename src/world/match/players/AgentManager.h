#pragma once

#include <vector>

#include "network/PlayerRef.h"

// The runners of the race, on this peer. On the authority the ranking keeps them in the order of the race,
// elsewhere they are in that of their players.

namespace Orvanta {
class OVHeroController;
}

namespace Orvanta::AgentManager {

void AddAgent(OVHeroController& agent);
void RemoveAgent(OVHeroController& agent);
void ResetAgentManager();

std::vector<OVHeroController*>& AllAgents();
OVHeroController* Get(PlayerRef player);
OVHeroController* GetFirstAliveAgent();
int AgentsAlive();
OVHeroController* GetAgentFromRank(int rank);

}  // namespace Orvanta::AgentManager
