#pragma once

#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// The stats of a creature, from its row in NpcLevelData.tsv.
class NpcStatsStorage final : public StatsStorage {
public:
    using StatsStorage::InitializeStats;
    void InitializeStats(std::string_view npcId, PlayerRef player, int level) override;
};

}  // namespace Orvanta
