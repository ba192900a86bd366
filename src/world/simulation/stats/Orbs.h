#pragma once

#include "core/Vector.h"

namespace Orvanta {

class OVHeroController;

enum class OrbType { Life, Mana };

// Called when a runner touches an orb. Restores the runner's health or skill gauge. The amount is a parameter
// of the skill `orbSkillId`, because the tables describe each kind of orb as a skill. Returns false if the
// runner has taken an orb of this kind too recently.
bool TakeOrb(OrbType type, OVHeroController& hero, int orbSkillId);
// Returns true if an orb of this type would restore nothing.
bool IsFull(OrbType type, const OVHeroController& hero);
// Shows on this peer that a runner has taken an orb.
void ShowOrbTaken(OrbType type, OVHeroController& hero, Vector3 from);

}  // namespace Orvanta
