#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Applies the buffs and the damage of a skill to an agent that touches something harmful, such as a creature
// or a laser. The skill always has level 1. Call this function on the authority.
//
// `attacker` is the PlayerRef of the creature. Lasers and other objects have none: for them, pass that of
// the target. Some shields reward their owner if `attackerLayer` is the layer Npc.
void HurtByTouch(Agent& target, int skillId, Vector3 hitPosition, PlayerRef attacker, int attackerLayer);
// Makes an agent stumble after running into a crate.
void StumbleOverObstacle(Agent& agent);

}  // namespace Orvanta
