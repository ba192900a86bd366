#include "simulation/stats/OrbAcquireDelayTimer.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireDelayTimer)

bool OrbAcquireDelayTimer::IsOrbAcquirable(int orbSkillId) const {
    const auto delay = OrbDelayMap.Find(orbSkillId);
    return !delay || delay->ExpiredOrNotRunning();
}

void OrbAcquireDelayTimer::StartDelayTimer(int orbSkillId, float seconds) {
    OrbDelayMap.Set(orbSkillId, TickTimer::FromSeconds(seconds));
}

}  // namespace Orvanta
