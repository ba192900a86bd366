#pragma once

#include "core/Vector.h"

namespace Orvanta {

class OVHeroController;

enum class OrbType { Life, Mana };

// Called when a runner touches an orb. Restores the runner's health or skill gauge by the amount in the orb's
// skill. Returns false if the runner has taken an orb with that skill too recently.
bool TakeOrb(OrbType type, OVHeroController& hero, int orbSkillId);
// Returns true if an orb of this type would restore nothing.
bool IsFull(OrbType type, const OVHeroController& hero);
// Shows on this peer that a runner has taken an orb.
void ShowOrbTaken(OrbType type, OVHeroController& hero, Vector3 from);

}  // namespace Orvanta
