#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;
class GameObject;

// Stores the farthest save point that each player has reached. Nothing is replicated, because every peer
// detects by itself when a runner touches a save point. Runners respawn at the save point that the authority
// has stored.
namespace SavePointManager {

GameObject* GetActivatedSavePoint(PlayerRef player);  // null if the player hasn't reached one
// Stores that the player has reached this save point. Returns false if the player has already reached it or
// one with a higher index.
bool Activate(PlayerRef player, GameObject& savePoint, int index);
void Clear();
// Kills a runner or a creature. In modes with a goal, the player's next runner starts at the player's save
// point, or at the start of the map if the player hasn't reached one.
void Kill(Agent& agent);

}  // namespace SavePointManager
}  // namespace Orvanta
