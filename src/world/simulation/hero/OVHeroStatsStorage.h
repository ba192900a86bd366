#pragma once

#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// The stats of a hero at one level.
class OVHeroStatsStorage final : public StatsStorage {
public:
    using StatsStorage::InitializeStats;
    void InitializeStats(int heroId, PlayerRef player, int level) override;
};

}  // namespace Orvanta
