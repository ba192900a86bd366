#pragma once

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Limits how often a runner can take orbs: after each orb, the runner must wait before taking another one of
// the same kind. The kind is the id of the orb's skill.
class OrbAcquireDelayTimer final : public NetworkBehaviour {
public:
    ReplicatedDictionary<int, TickTimer, 3> OrbDelayMap{this, "OrbDelayMap"};  // by the id of the orb's skill

    bool IsOrbAcquirable(int orbSkillId) const;
    void StartDelayTimer(int orbSkillId, float seconds);

private:
    void Despawned() override { OrbDelayMap.Clear(); }
};

}  // namespace Orvanta
