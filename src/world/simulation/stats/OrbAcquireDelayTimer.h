#pragma once

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Keeps an agent from picking up another orb of the same kind at once.
class OrbAcquireDelayTimer final : public NetworkBehaviour {
public:
    ReplicatedDictionary<int, TickTimer, 3> OrbDelayMap{this, "OrbDelayMap"};  // by the skill of the orb

    bool IsOrbAcquirable(int orbSkillId) const;
    void StartDelayTimer(int orbSkillId, float seconds);

private:
    void Despawned() override { OrbDelayMap.Clear(); }
};

}  // namespace Orvanta
