#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class CheckPoint;
class OVHeroController;

// Ranks the runners by the checkpoints that they have passed and their distance to the next one.
class CheckPointManager final : public NetworkBehaviour {
public:
    static inline PerGameInstance<Ref<CheckPointManager>> Instance;  // null in scenes without a ranking

    Replicated<PlayerRef> FirstAgent{this, "FirstAgent"};  // the leader

    // Sets the checkpoints, in the order in which runners pass them.
    void SetCheckPoints(const std::vector<GameObject*>& checkPoints);
    const std::vector<Ref<CheckPoint>>& CheckPoints() const { return _checkPoints; }
    int GetClosestCheckPointIndex(Vector3 position) const;  // 0 if there are no checkpoints

private:
    void OnCreated() override { *Instance = this; }
    void Tick() override;
    int TickOrder() const override { return 10; }  // after the runners have moved
    void UpdateNextCheckPoint(OVHeroController& runner) const;
    void SortByProgress(std::vector<OVHeroController*>& runners) const;
    void RankRunners();

    std::vector<Ref<CheckPoint>> _checkPoints;
};

}  // namespace Orvanta
