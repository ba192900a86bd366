#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Layer.h"

namespace Orvanta {

class Agent;
class Collider;
class GameObject;

// Returns the first solid collider of an object, or null if it has only triggers.
Collider* FindSolid(const GameObject& object);

// Returns the colliders that lie or stand on a solid. Empty for a tilted solid, which doesn't carry anything.
std::vector<Collider*> FindCollidersOn(const Collider& solid, LayerMask layers);
// Returns the agents that stand on a solid and whose movement this peer computes. The authority computes that
// of all agents, a client only that of its own runner.
std::vector<Agent*> FindRiders(const Collider& solid);

// Returns how far the level lets a solid carry or push the agent.
Vector3 AllowedMove(const Agent& agent, Vector3 displacement, const Collider& carrier);

// Moves an object that was added to Solids(), and carries its riders as far as the level lets them.
void MoveWithRiders(GameObject& object, const Collider* solid, Vector3 newPosition);

}  // namespace Orvanta
