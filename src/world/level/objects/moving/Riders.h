#pragma once

#include <vector>

#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Layer.h"

namespace Orvanta {

class Agent;
class Collider;
class GameObject;

// What is solid of a thing of the level; none if nobody can stand on it.
Collider* SolidOf(const GameObject& object);

// What lies or stands on a solid. Nobody gets a hold on what is tilted.
std::vector<Collider*> FindAbove(const Collider& solid, LayerMask layers);
// Those of them whom this peer moves: the authority all, a client its own runner.
std::vector<Agent*> FindRiders(const Collider& solid);

// How far the level lets him be taken or pushed along by a solid.
Vector3 AllowedMove(const Agent& agent, Vector3 way, const Collider& carrier);

// Moves a thing of the level, and takes along its riders as far as the level lets them. Whoever made it has told
// Solids() of it.
void MoveWithRiders(GameObject& object, const Collider* solid, Vector3 to);

}  // namespace Orvanta
