#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// Applies the buffs and the damage of a skill, at level 1, to an agent that touches something harmful: a
// creature, a laser or a burr. Call it on the authority. `attacker` is the creature. Objects of the level
// have no PlayerRef, so the target counts as its own attacker. Some shields reward their owner if
// `attackerLayer` is the layer Npc.
void HurtByTouch(Agent& target, int skillId, Vector3 hitPosition, PlayerRef attacker, int attackerLayer);
// Makes an agent stumble after running into a crate.
void StumbleOverObstacle(Agent& agent);

}  // namespace Orvanta
