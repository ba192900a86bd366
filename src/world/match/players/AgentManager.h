#pragma once

#include <vector>

#include "core/Vector.h"
#include "network/PlayerRef.h"

// The list of all runners on this peer. CheckPointManager sorts it by rank on the authority; on clients it is
// sorted by PlayerRef.

namespace Orvanta {
class OVHeroController;
}

namespace Orvanta::AgentManager {

void AddAgent(OVHeroController& agent);
void RemoveAgent(OVHeroController& agent);
void ResetAgentManager();
void DespawnAll();  // does nothing on clients
void StandStill();  // stops all runners and disables their controls

std::vector<OVHeroController*>& AllAgents();
OVHeroController* Get(PlayerRef player);
OVHeroController* GetFirstAliveAgent();  // the one with the best rank; null if there is none
int AgentsAlive();
Vector3 GetMiddle();  // the mean position of the runners who are alive
Vector2 GetSpread();  // the width and height of the area that these runners cover
OVHeroController* GetAgentFromRank(int rank);

}  // namespace Orvanta::AgentManager
