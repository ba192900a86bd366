#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class CheckPoint;
class OVHeroController;

// Ranks the runners by how far they have come.
class CheckPointManager final : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<CheckPointManager>> Instance;  // none where nobody is ranked

    Replicated<PlayerRef> FirstAgent{this, "FirstAgent"};  // the leader

    // In the order in which runners pass them.
    void SetCheckPoints(const std::vector<GameObject*>& checkPoints);
    const std::vector<Ref<CheckPoint>>& CheckPoints() const { return _checkPoints; }
    int GetClosestCheckPointIndex(Vector3 position) const;  // 0 where there is none

private:
    void OnCreated() override { *Instance = this; }
    void Tick() override;
    int TickOrder() const override { return 10; }  // when the runners have moved
    void Advance(OVHeroController& runner) const;
    void RankAll();

    std::vector<Ref<CheckPoint>> _checkPoints;
};

}  // namespace Orvanta
