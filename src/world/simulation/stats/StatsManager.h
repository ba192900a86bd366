#pragma once

#include <memory>

#include "simulation/stats/StatsStorage.h"

// The stats of all agents in the session, by their player.

namespace Orvanta::StatsManager {

void Initialize();  // forgets them all
void Add(PlayerRef player, std::shared_ptr<StatsStorage> stats);

// Replaces those that the player had.
template <class T>
std::shared_ptr<T> MakeStats(PlayerRef player, const auto& dataId, int level) {
    const auto stats = std::make_shared<T>();
    stats->InitializeStats(dataId, player, level);
    Add(player, stats);
    return stats;
}

std::shared_ptr<StatsStorage> Get(PlayerRef player);  // none if there are none
float GetStat(PlayerRef player, StatType stat);       // and then 0
void UpdateStats(PlayerRef player);

}  // namespace Orvanta::StatsManager
