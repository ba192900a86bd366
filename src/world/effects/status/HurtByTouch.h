#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;

// What a creature, a laser or a burr does to whoever touches it: the buffs and the damage that its skill has at level 1.
// On the authority. The layer is that of the attack, for those who block it.
void HurtByTouch(Agent& agent, int skillId, Vector3 from, PlayerRef attacker, int layer);
// Whoever runs into a crate.
void StumbleOverIt(Agent& agent);

}  // namespace Orvanta
