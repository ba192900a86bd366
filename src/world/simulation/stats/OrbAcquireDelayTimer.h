#pragma once

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Makes a runner wait before it can take another orb with the same skill.
class OrbAcquireDelayTimer final : public NetworkBehaviour {
public:
    ReplicatedDictionary<int, TickTimer, 3> OrbDelayMap{this, "OrbDelayMap"};  // by the id of the orb's skill

    bool IsOrbAcquirable(int orbSkillId) const;
    void StartDelayTimer(int orbSkillId, float seconds);

private:
    void Despawned() override { OrbDelayMap.Clear(); }
};

}  // namespace Orvanta
