/*
 * Keeps a wait timer for each kind of orb, which TakeOrb checks before it starts the next wait.
 */
#include "simulation/stats/OrbAcquireDelayTimer.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireDelayTimer)

bool OrbAcquireDelayTimer::IsOrbAcquirable(int orbSkillId) const {
    const auto delayTimer = OrbDelayMap.Find(orbSkillId);
    // A kind without an entry has no wait to finish.
    return !delayTimer || delayTimer->ExpiredOrNotRunning();
}

void OrbAcquireDelayTimer::StartDelayTimer(int orbSkillId, float seconds) {
    OrbDelayMap.Set(orbSkillId, TickTimer::FromSeconds(seconds));
}

}  // namespace Orvanta
