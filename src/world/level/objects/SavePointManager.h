#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;
class GameObject;

// Stores the farthest save point that each player has reached. Nothing is replicated, because every peer
// detects by itself when a runner touches a save point. Runners respawn where the authority has stored it.
namespace SavePointManager {

GameObject* GetActivatedSavePoint(PlayerRef player);  // null if the player hasn't reached one
// Returns false if the player has already reached this save point or one with a higher index.
bool Activate(PlayerRef player, GameObject& savePoint, int index);
void Clear();
// Kills a runner or a creature. In modes with a goal, a player respawns at the save point, or at the start if
// there is none.
void Kill(Agent& agent);

}  // namespace SavePointManager
}  // namespace Orvanta
