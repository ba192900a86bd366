#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Applies the buffs and the damage of a skill, at level 1, to an agent that touches something harmful: a
// creature, a laser or a burr. Call it on the authority. `layer` is the layer of the harmful object; shields
// react to it.
void HurtByTouch(Agent& agent, int skillId, Vector3 hitPosition, PlayerRef attacker, int layer);
// Makes an agent stumble after running into a crate.
void StumbleOverObstacle(Agent& agent);

}  // namespace Orvanta
