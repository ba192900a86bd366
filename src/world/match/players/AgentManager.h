#pragma once

#include <vector>

#include "core/Vector.h"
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
void DespawnAll();  // for everybody, if the authority says so
void StandStill();  // all of them, until they may run

std::vector<OVHeroController*>& AllAgents();
OVHeroController* Get(PlayerRef player);
OVHeroController* GetFirstAliveAgent();  // in the race, on any peer
int AgentsAlive();
Vector3 GetMiddle();  // of those who are alive
Vector2 GetSpread();  // how far the outermost of them are apart
OVHeroController* GetAgentFromRank(int rank);

}  // namespace Orvanta::AgentManager
