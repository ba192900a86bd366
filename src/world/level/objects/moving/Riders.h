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

// Returns the colliders that lie or stand on `solid`. Empty if `solid` is tilted, because it then carries
// nothing.
std::vector<Collider*> FindCollidersOn(const Collider& solid, LayerMask layers);
// Returns the agents that stand on a solid, but only those whose movement this peer computes: all agents on
// the authority, and only the client's own runner on a client.
std::vector<Agent*> FindRiders(const Collider& solid);

// Returns the part of `displacement` by which the carrier can carry or push the agent before an obstacle
// stops the agent.
Vector3 AllowedMove(const Agent& agent, Vector3 displacement, const Collider& carrier);

// Moves an object that was added to Solids(), and carries its riders as far as the level lets them. `solid`
// is the object's solid collider, or null if it has none.
void MoveWithRiders(GameObject& object, const Collider* solid, Vector3 newPosition);

}  // namespace Orvanta
