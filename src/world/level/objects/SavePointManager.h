#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;
class GameObject;

// From where players go on after a death. Every peer sees who reaches what, so each keeps this for itself; the authority's
// counts.
namespace SavePointManager {

GameObject* GetActivatedSavePoint(PlayerRef player);  // none if they begin at the start
// False if they have been as far before.
bool Activate(PlayerRef player, GameObject& savePoint, int index);
void Clear();
// Its level kills somebody: he comes back at his save point, or else at the start.
void Kill(Agent& agent);

}  // namespace SavePointManager
}  // namespace Orvanta
