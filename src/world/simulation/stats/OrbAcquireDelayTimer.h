#pragma once

#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"

namespace Orvanta {

// Limits how often a runner can take orbs: after each orb, the runner must wait before taking another one of
// the same kind. In the tables, each kind of orb is a skill, whose id identifies the kind.
class OrbAcquireDelayTimer final : public NetworkBehaviour {
public:
    ReplicatedDictionary<int, TickTimer, 3> OrbDelayMap{this, "OrbDelayMap"};  // by orbSkillId

    bool IsOrbAcquirable(int orbSkillId) const;
    void StartDelayTimer(int orbSkillId, float seconds);

private:
    void Despawned() override { OrbDelayMap.Clear(); }
};

}  // namespace Orvanta
