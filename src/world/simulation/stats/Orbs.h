#pragma once

#include "core/Vector.h"

namespace Orvanta {

class OVHeroController;

enum class OrbType { Life, Mana };

// Restores what the orb's skill says. False if he has taken one of that skill just now. On the authority.
bool TakeOrb(OrbType type, OVHeroController& hero, int skillId);
// Whether it would restore nothing.
bool IsFull(OrbType type, const OVHeroController& hero);
// On all peers.
void ShowOrbTaken(OrbType type, OVHeroController& hero, Vector3 from);

}  // namespace Orvanta
